import type { Context, RecordBatch, Records } from '../context';

/**
 * Work that follows a record of the app's database.
 *
 * A job is told which record changed, not how: it reads what is stored now and brings the rest in line with it. It is told again
 * of every record when the backend starts, so whatever a crash left undone is made up for, and doing it twice must change nothing.
 */
export interface Job {
  /** Paths with names for their ids: "users/{uid}/support/{id}". */
  follows: readonly string[];
  /** A time in the answer is when the job wants to be told of the record again. */
  settle(ids: Record<string, string>, context: Context, path: string): Promise<Date | null | void> | void;
}

const mark = (key: string) => `jobMarks/${key}`;

export const isDone = (own: Records, key: string): boolean => !!own.documents.get(mark(key));
export const markDone = (batch: RecordBatch, key: string): void => batch.replace(mark(key), {});

/** Writes that must happen once for a key, such as raising a counter: the mark that they are done is part of the same batch. */
export async function once(own: Records, key: string, writes: (batch: RecordBatch) => void): Promise<void> {
  if (isDone(own, key)) return;
  await own.batch((batch) => {
    markDone(batch, key);
    writes(batch);
  });
}
