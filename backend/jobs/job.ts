import type { Context } from '../context';

/**
 * Work that follows a record of the app's database.
 *
 * A job is told which record changed, not how: it reads what is stored now and brings the rest in line with it. After a start it is told
 * again of what changed last and of what is open, so whatever a crash left undone is made up for, and doing it twice must change nothing.
 */
export interface Job {
  /** Paths with names for their ids: "users/{uid}/support/{id}". */
  follows: readonly string[];
  /** A time in the answer is when the job wants to be told of the record again. */
  settle(ids: Record<string, string>, context: Context, path: string): Promise<Date | null | void> | void;
  /** Told of each change at once: when its turn comes, the record may have changed again. */
  see?(context: Context, path: string): void;
}
