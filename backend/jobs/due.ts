import type { RecordBatch, Records } from '../context';
import { isDone, markDone, once } from './job';

/** Something that a record asks for at a time, such as a reminder. */
export interface Due {
  /** Names it among all that the record ever asks for. */
  key: string;
  at: Date;
  /** From this moment on it is no longer wanted. */
  until?: Date | null;
  work(batch: RecordBatch): void;
}

const nameOf = (record: string) => record.replaceAll('/', '_');
const markOf = (record: string, key: string) => `${nameOf(record)}_${key}`;

/**
 * Does what a record has due by now. Each is marked as done in its own batch, so a crash neither forgets nor repeats it. Answers when the next
 * one comes, for the job to pass on.
 */
export async function settleDue(own: Records, record: string, wanted: readonly Due[], now: Date): Promise<Date | null> {
  for (const { key, at, until, work } of wanted) if (at <= now && (!until || now < until)) await once(own, markOf(record, key), work);
  const coming = wanted.map(({ at }) => +at).filter((at) => at > +now);
  return coming.length ? new Date(Math.min(...coming)) : null;
}

export const wasDone = (own: Records, record: string, key: string): boolean => isDone(own, markOf(record, key));

/** For records that come with a past, such as those of the demo business. */
export const countAsDone = (batch: RecordBatch, record: string, key: string): void => markDone(batch, markOf(record, key));

/** What a record asks for again and again. */
export interface Repeating {
  next(after: Date): Date | null;
  /** How often at most; null for ever. */
  limit: number | null;
  /** Is told how often it has been done, this time included. */
  work(batch: RecordBatch, times: number): void;
}

interface Runs {
  id: string;
  /** The time of the last run, or when the record was first seen. */
  last: Date;
  times: number;
}

/** The same for what comes again and again. Several runs that were missed while the backend was down are made up for by one. */
export async function settleRuns(own: Records, record: string, { next, limit, work }: Repeating, now: Date): Promise<Date | null> {
  const path = `jobRuns/${nameOf(record)}`;
  const runs = own.read<Runs>(path);
  if (!runs) await own.replace(path, { last: now, times: 0 });
  const { last, times } = runs ?? { last: now, times: 0 };
  const left = (done: number) => limit === null || done < limit;
  const at = left(times) ? next(last) : null;
  if (!at || at > now) return at;
  await own.batch((batch) => {
    batch.replace(path, { last: now, times: times + 1 });
    work(batch, times + 1);
  });
  return left(times + 1) ? next(now) : null;
}
