import type { Stored } from './stored';

/** What staff write down about a customer, who never sees it. */
export interface StaffNote extends Stored {
  content: string | null;
  /** When staff began to write it. */
  time: Date;
  /** Always null. */
  source: null;
}

export const staffNotesPath = (uid: string) => `users/${uid}/staffNotes`;

export const newStaffNote = (time: Date, content: string | null = null): StaffNote => ({ id: null, content, time, source: null });
