import type { Stored } from './stored';
import { DEFAULT_PHOTO, type UserRecord } from './user';

/** What a customer thinks of the business. His own copy stays as he sent it. */
export interface FeedbackRecord extends Stored {
  /** Of the customer, or "anonymous". */
  name: string;
  /** The customer, also when he has given no name. */
  uid: string;
  photoUrl: string | null;
  feedback: string;
  date: Date;
  status: 'new' | 'reviewed';
  location: string | null;
  /** Whether the business may show it to others. */
  displayConsent: boolean;
  /** Whether the log of his app has been sent with it. */
  logsIncluded: boolean;
}

export const FEEDBACK = 'feedback';
export const FEEDBACK_ARCHIVE = 'feedbackArchive';
export const customerFeedbackPath = (uid: string) => `users/${uid}/feedback`;

export const ANONYMOUS = 'anonymous';

export const newFeedback = ({ uid, activeLocation }: UserRecord, name: string, date: Date): FeedbackRecord => ({
  id: null,
  name,
  uid,
  photoUrl: DEFAULT_PHOTO,
  feedback: '',
  date,
  status: 'new',
  location: activeLocation,
  displayConsent: false,
  logsIncluded: false,
});
