import type { Stored } from './stored';
import type { SupportRequest } from './support-request';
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

type MessageType = SupportMessage['messageType'];

const message = (
  sender: UserRecord,
  staff: boolean,
  customer: Pick<SupportRequest, 'uid' | 'firstName' | 'lastName' | 'photo' | 'activeLocation'>,
  messageType: MessageType,
  messageContent: SupportMessage['messageContent'],
  sentAt: Date,
): SupportMessage => ({
  id: null,
  uid: sender.uid,
  firstName: sender.firstName,
  lastName: sender.lastName,
  profileImage: sender.photo,
  email: sender.email,
  staff,
  customerUid: customer.uid,
  customerFirstName: customer.firstName,
  customerLastName: customer.lastName,
  customerProfileImage: customer.photo,
  customerActiveLocation: customer.activeLocation,
  messageType,
  messageContent,
  sentAt,
});

/** What a customer writes, in text unless it says otherwise. */
export const customerMessage = (
  customer: UserRecord,
  content: SupportMessage['messageContent'],
  sentAt: Date,
  type: MessageType = 'text',
): SupportMessage => message(customer, false, customer, type, content, sentAt);

/** What staff answer. */
export const staffMessage = (
  sender: UserRecord,
  customer: SupportRequest,
  content: string,
  sentAt: Date,
  type: MessageType = 'text',
): SupportMessage => message(sender, true, customer, type, content, sentAt);
