import { newNote, type NoteWriter } from '../records/customer-note';
import { NOTE_COLLECTION, type NoteCollection } from '../records/note-collection';
import { archiving, completion, isFull, mayChangeNote, noNotesText, noteQuery, readNote } from './notes';

const NOW = new Date(2026, 3, 6);
const collection = (known: Partial<NoteCollection> = {}): NoteCollection => ({ ...NOTE_COLLECTION.blank(), id: 'goals', ...known });

it.each<[NoteCollection | null, boolean, where: string, order: string[] | undefined, limit: number]>([
  [null, false, 'addedBy', undefined, 10],
  [null, true, 'addedBy archived', ['-archivedAt'], 10],
  [collection(), false, 'addedBy archived collection', ['-addedAt'], 15],
  [collection({ showDate: true }), false, 'addedBy archived collection', ['-date'], 15],
  [collection({ orderBy: 'addedAt', showArchived: false, limit: '4.5' as never }), false, 'addedBy collection', ['addedAt'], 5],
  [collection({ orderBy: 'index', limit: 0 }), true, 'addedBy archived collection', ['-archivedAt'], 10],
  [collection({ limit: -1 }), false, 'addedBy archived collection', ['-addedAt'], 10],
  [collection({ orderBy: null as never }), false, 'addedBy archived collection', ['index'], 15],
])('asks for the notes of %j, archived: %s', (of, archived, where, orderBy, limit) => {
  const query = noteQuery(of, 'customer', archived);
  expect([query.where?.map(([field]) => field).join(' '), query.orderBy, query.limit]).toEqual([where, orderBy, limit]);
});

it('lets customers change their own notes only, and tells when a collection is full', () => {
  const may = (writer: NoteWriter, operator: NoteWriter, staff: boolean) => mayChangeNote(newNote(writer, null, NOW), operator, staff);
  expect([may('customer', 'customer', false), may('staff', 'customer', false), may('staff', 'customer', true)]).toEqual([
    true,
    false,
    true,
  ]);
  expect([isFull(collection({ limit: 2 }), 2), isFull(collection({ limit: -1 }), 0), isFull(null, 10)]).toEqual([true, false, false]);
});

it('keeps the time of the archive, forgets that of completion', () => {
  const done = { ...newNote('customer', null, NOW), ...completion(newNote('customer', null, NOW), NOW) };
  expect([done.completedAt, completion(done, NOW)]).toEqual([NOW, { complete: false, completedAt: null }]);
  expect([archiving(true, NOW), archiving(false, NOW)]).toEqual([{ archived: true, archivedAt: NOW }, { archived: false }]);
});

it.each([
  [null, false, 'None'],
  [collection({ noneMessage: 'Write one.' }), false, 'Write one.'],
  [collection({ noteType: 'Goal', name: 'My Goals' }), true, 'No archived goals in my goals.'],
  [null, true, 'No archived notes.'],
])('says of an empty list of %j, archived: %s, "%s"', (of, archived, text) => {
  expect(noNotesText(of, archived)).toBe(text);
});

it('reads a note in which a customer has stored nonsense', () => {
  const nonsense = { title: { a: 1 }, note: 7, imageUrls: ['a.png', null], reviews: 'many', date: 'soon', addedAt: new Date(NaN) };
  const read = { title: null, note: null, imageUrls: ['a.png'], reviews: 0, date: null, addedAt: null };
  expect(readNote(nonsense as never)).toMatchObject(read);
});
