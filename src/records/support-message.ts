import type { Stored } from './stored';
import type { UserRecord } from './user';

/** One message between a customer and the business. Both sides write into the customer's own thread. */
export interface SupportMessage extends Stored {
  /** Who wrote it. */
  uid: string;
  firstName: string | null;
  lastName: string | null;
  profileImage: string | null;
  email: string | null;
  staff: boolean;
  /** Whose thread it is. */
  customerUid: string;
  customerFirstName: string | null;
  customerLastName: string | null;
  customerProfileImage: string | null;
  customerActiveLocation: string | null;
  messageType: 'text' | 'image' | 'appointment';
  /** A text, the address of a picture, or a proposed time. */
  messageContent: string | ProposedTime;
  sentAt: Date;
}

export interface ProposedTime {
  /** The start in ISO 8601. */
  content: string;
  /** In minutes. */
  length: number | null;
  location: string;
}

export const supportPath = (uid: string) => `users/${uid}/support`;

/** What a customer writes, in text unless it says otherwise. */
export const customerMessage = (
  customer: UserRecord,
  messageContent: SupportMessage['messageContent'],
  sentAt: Date,
  messageType: SupportMessage['messageType'] = 'text',
): SupportMessage => ({
  id: null,
  uid: customer.uid,
  firstName: customer.firstName,
  lastName: customer.lastName,
  profileImage: customer.photo,
  email: customer.email,
  staff: false,
  customerUid: customer.uid,
  customerFirstName: customer.firstName,
  customerLastName: customer.lastName,
  customerProfileImage: customer.photo,
  customerActiveLocation: customer.activeLocation,
  messageType,
  messageContent,
  sentAt,
});
