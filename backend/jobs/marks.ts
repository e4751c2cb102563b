import { BOOKINGS, BOOKINGS_ARCHIVE } from '../../src/records/booking';
import type { Notice } from '../../src/records/notice';
import type { CancelTerms } from '../../src/rules/cancellation';
import { DAY } from '../../src/rules/duration';
import type { Context, Message, RecordBatch, Records } from '../context';
import type { StoredDocument } from '../firestore/types';
import { OUTBOX } from '../outbox';

/** What the jobs remember of a record, so that being told of it again changes nothing. It goes with the record, but stays for a month. */
export interface Marks {
  /** What must happen only once, by its key. */
  done?: Record<string, true>;
  /** The status that other systems were told last. */
  told?: string;
  judged?: Judged;
  /** When a booking begins, as its customer knows it. */
  begins?: Date;
  runs?: Runs;
}

/** What the customer of a booking owes, and on what terms he can cancel. Another record under its id was created at another time. */
export interface Judged {
  created: number;
  /** Null for what was not offered. */
  price: number | null;
  terms?: CancelTerms | null;
}

/** Of what is due again and again: the time of the last run, or when the record was first seen. */
export interface Runs {
  last: Date;
  times: number;
}

const MARKS = 'jobMarks';
const marksPath = (record: string) => `${MARKS}/${encodeURIComponent(record)}`;

export const marksOf = (own: Records, record: string): Marks | null => own.read<Marks>(marksPath(record));
export const mark = (batch: RecordBatch, record: string, marks: Marks): void => batch.merge(marksPath(record), marks);

export const isDone = (own: Records, record: string, key: string): boolean => !!marksOf(own, record)?.done?.[key];
export const markDone = (batch: RecordBatch, record: string, key: string): void => mark(batch, record, { done: { [key]: true } });

/** Writes that must happen once for a record, such as raising a counter: the mark that they are done is part of the same batch. */
export async function once(own: Records, record: string, key: string, writes: (batch: RecordBatch) => void): Promise<void> {
  if (isDone(own, record, key)) return;
  await own.batch((batch) => {
    markDone(batch, record, key);
    writes(batch);
  });
}

const KEPT = 30 * DAY;
export const isOld = ({ updated }: StoredDocument, now = new Date()): boolean => updated < (+now - KEPT) * 1000;

/** The bookings in the archive, as they were called on the desk: what their customers owe they may pay much later. */
const archivedBookings = ({ documents }: Records): Set<string> =>
  new Set(
    documents.query('', { from: [{ collectionId: BOOKINGS_ARCHIVE }] }).flatMap((booking) => {
      const { id } = booking.pick?.(['id']) ?? booking.fields; // each whole booking would take its time
      return id && 'stringValue' in id ? `${BOOKINGS}/${id.stringValue}` : [];
    }),
  );

/** Once a day, a month later: the marks of records that have gone, notices to customers, and the outbox. */
export async function clearAway({ own, clock }: Context): Promise<void> {
  const { documents } = own;
  const now = clock.now();
  const sentAt = (path: string) => {
    if (path.startsWith(`${OUTBOX}/`)) return own.read<Message>(path)?.at ?? 0;
    return /^users\/[^/]+\/notices\//.test(path) ? (own.read<Notice>(path)?.sentAt ?? 0) : now;
  };
  const archived = archivedBookings(own);
  const hasGone = (record: string) => !documents.get(record) && !archived.has(record);
  const isOver = (path: string) =>
    path.startsWith(`${MARKS}/`) ? hasGone(decodeURIComponent(path.slice(MARKS.length + 1))) : +sentAt(path) < +now - KEPT;
  const over: string[] = [];
  const remove = () => own.batch((batch) => over.splice(0).forEach((path) => batch.remove(path)));
  for (const document of documents.all())
    if (isOld(document, now) && isOver(document.path) && over.push(document.path) === 500) await remove();
  await remove();
}
