import type { Stored } from './stored';

/** Who keeps a note: it decides which list shows it, and stays as it is. */
export type NoteWriter = 'customer' | 'staff';

/** A note of one customer, written by himself or for him. */
export interface CustomerNote extends Stored {
  addedAt: Date | null;
  /** Chosen by the writer; only some collections have it. */
  date: Date | null;
  /** The time of writing until somebody puts the notes in order, so that new ones stand last. */
  index: number;
  addedBy: NoteWriter;
  /** Markdown. */
  note: string | null;
  imageUrls: string[];
  title: string | null;
  collection: string | null;
  complete: boolean;
  completedAt: Date | null;
  reviews: number;
  archived: boolean;
  archivedAt: Date | null;
}

export const customerNotesPath = (uid: string) => `users/${uid}/customerNotes`;

export const newNote = (addedBy: NoteWriter, collection: string | null, now: Date): CustomerNote => ({
  id: null,
  addedAt: now,
  date: null,
  index: now.getTime(),
  addedBy,
  note: null,
  imageUrls: [],
  title: null,
  collection,
  complete: false,
  completedAt: null,
  reviews: 0,
  archived: false,
  archivedAt: null,
});
