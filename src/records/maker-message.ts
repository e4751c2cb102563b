import type { Stored } from './stored';

/** One message between the staff of this app and its maker, in the maker's own database. Only the maker sends anything but texts. */
export interface MakerSupportMessage extends Stored {
  type: 'text' | 'image' | 'video' | 'audio';
  /** The text, or the address of the file. */
  content: string;
  /** The app's id at the maker. */
  uid: string;
  name: string;
  profileImage: null;
  sentAt: Date;
  storeLid: string | null;
  userUid: string;
}

export const makerMessagesPath = (app: string): string => `users/${app}/messages`;
