import type { RecordBatch, Records } from '../context';
import { mark, marksOf, once } from './marks';

/** Something that a record asks for at a time, such as a reminder. */
export interface Due {
  /** Names it among all that the record ever asks for. */
  key: string;
  at: Date;
  /** From this moment on it is no longer wanted. */
  until?: Date | null;
  work(batch: RecordBatch): void;
}

/**
 * Does what a record has due by now. Each is marked as done in its own batch, so a crash neither forgets nor repeats it. Answers when the next
 * one comes, for the job to pass on.
 */
export async function settleDue(own: Records, record: string, wanted: readonly Due[], now: Date): Promise<Date | null> {
  for (const { key, at, until, work } of wanted) if (at <= now && (!until || now < until)) await once(own, record, key, work);
  const coming = wanted.map(({ at }) => +at).filter((at) => at > +now);
  return coming.length ? new Date(Math.min(...coming)) : null;
}

/** What a record asks for again and again. */
export interface Repeating {
  next(after: Date): Date | null;
  /** How often at most; null for ever. */
  limit: number | null;
  /** Is told how often it has been done, this time included. */
  work(batch: RecordBatch, times: number): void;
}

/** The same for what comes again and again. Several runs that were missed while the backend was down are made up for by one. */
export async function settleRuns(own: Records, record: string, { next, limit, work }: Repeating, now: Date): Promise<Date | null> {
  const runs = marksOf(own, record)?.runs;
  if (!runs) await own.batch((batch) => mark(batch, record, { runs: { last: now, times: 0 } }));
  const { last, times } = runs ?? { last: now, times: 0 };
  const left = (done: number) => limit === null || done < limit;
  const at = left(times) ? next(last) : null;
  if (!at || at > now) return at;
  await own.batch((batch) => {
    mark(batch, record, { runs: { last: now, times: times + 1 } });
    work(batch, times + 1);
  });
  return left(times + 1) ? next(now) : null;
}
