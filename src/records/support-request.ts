import type { Stored } from './stored';
import type { UserRecord } from './user';

/** A customer who waits for an answer, in the inbox of his location's staff. The server keeps one for each customer under his id. */
export interface SupportRequest extends Stored {
  uid: string;
  firstName: string | null;
  lastName: string | null;
  photo: string | null;
  activeLocation: string | null;
  /** As a text, whatever kind of message it was. */
  lastMessageContent: string | null;
  /** Who wrote it. */
  lastMessageFrom: string | null;
  lastMessageAt: Date | null;
  unseenNoBadge: number;
}

export const SUPPORT_REQUESTS = 'osSupportRequests';

/** With what his record says of a customer; for a conversation that staff begin it is never stored. */
export const blankSupportRequest = ({ uid, firstName, lastName, photo, activeLocation }: UserRecord): SupportRequest => ({
  id: null,
  uid,
  firstName,
  lastName,
  photo,
  activeLocation,
  lastMessageContent: null,
  lastMessageFrom: null,
  lastMessageAt: null,
  unseenNoBadge: 0,
});
