import type { Stored } from './stored';

/** A push message for the open app: it is shown when it arrives, and at the next start when nobody was there to see it. */
export interface Notice extends Stored {
  title: string;
  body: string;
  /** The app's page that the message leads to. */
  route: string | null;
  sentAt: Date;
  seen: boolean;
}

export const noticesPath = (uid: string) => `users/${uid}/notices`;
