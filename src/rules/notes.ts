import { type CustomerNote, newNote, type NoteWriter } from '../records/customer-note';
import { completed } from '../records/kind';
import type { NoteCollection, NoteOrder } from '../records/note-collection';
import type { Query } from '../records/stored';
import { textIn, timeIn } from './untrusted';

/** The newest date first, else as they were written or put in order. */
const ORDERS: Record<NoteOrder, string> = { date: '-date', addedAt: 'addedAt', index: 'index' };

/** Notes without dates of their own have the newest first as well. */
const orderOf = ({ orderBy, showDate }: NoteCollection): string =>
  orderBy === 'date' && !showDate ? '-addedAt' : (ORDERS[orderBy] ?? (orderBy || 'index'));

const LISTED = 10;

/** How many notes staff allow, which may be stored as a text. Nothing, 0 and less set no limit, and the database takes whole ones only. */
function limitOf(collection: NoteCollection | null): number | null {
  const limit = Math.ceil(Number(collection?.limit));
  return limit > 0 ? limit : null;
}

/** The notes of a list. Without a collection they are those of all, in no order. */
export function noteQuery(collection: NoteCollection | null, writer: NoteWriter, archived: boolean): Query & { limit: number } {
  const where: Query['where'] = [['addedBy', '==', writer]];
  if (archived || collection?.showArchived) where.push(['archived', '==', archived]);
  if (collection) where.push(['collection', '==', collection.id]);
  const order = archived ? '-archivedAt' : collection && orderOf(collection);
  return { where, ...(order && { orderBy: [order] }), limit: limitOf(collection) ?? LISTED };
}

/** A stored note as screens can draw it. */
export function readNote(stored: Partial<CustomerNote>): CustomerNote {
  const note = completed(newNote('customer', null, new Date(0)), stored);
  return {
    ...note,
    title: textIn(note.title),
    note: textIn(note.note),
    imageUrls: note.imageUrls.filter((url) => textIn(url)),
    reviews: Number(note.reviews) || 0,
    addedAt: timeIn(stored.addedAt),
    date: timeIn(note.date),
    archivedAt: timeIn(note.archivedAt),
  };
}

export const isFull = (collection: NoteCollection | null, listed: number): boolean => (limitOf(collection) ?? Infinity) <= listed;

/** Customers change what they have written themselves, staff everything. */
export const mayChangeNote = (note: CustomerNote, operator: NoteWriter, staff: boolean): boolean => staff || note.addedBy === operator;

export const completion = ({ complete }: CustomerNote, now: Date): Pick<CustomerNote, 'complete' | 'completedAt'> =>
  complete ? { complete: false, completedAt: null } : { complete: true, completedAt: now };

/** Taken back from the archive, a note keeps the time at which it went there. */
export const archiving = (archived: boolean, now: Date): Partial<CustomerNote> => (archived ? { archived, archivedAt: now } : { archived });

/** What an empty list says. */
export function noNotesText(collection: NoteCollection | null, archived: boolean): string {
  if (!archived) return collection?.noneMessage || 'None';
  const type = collection?.noteType?.toLowerCase() || 'note';
  return `No archived ${type}s${collection?.name ? ` in ${collection.name.toLowerCase()}` : ''}.`;
}
