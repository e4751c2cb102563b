import type { Stored } from './stored';

/** How one side of a friendship sees it: "request" waits for this side's answer, "requested" for the other's. */
export type FriendStatus = 'request' | 'requested' | 'confirmed' | 'rejected';

/** One line of the friends page. Whoever has not agreed yet is known by the address that was typed, which stands for his id too. */
export interface FriendEntry {
  uid: string;
  firstName: string | null;
  lastName: string | null;
  email: string;
  photo: string | null;
  status: FriendStatus;
}

/** What is stored on each side, under the other's id. Only the server reaches it. */
export interface Friendship extends Stored {
  status: FriendStatus;
  since: Date;
  /** The address with which this side has asked the other; older requests lack it. */
  asked?: string;
}

export const friendshipsPath = (uid: string) => `friends/${uid}/friends`;
