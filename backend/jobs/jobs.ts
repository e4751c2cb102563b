import { setImmediate } from 'node:timers/promises';
import type { Context } from '../context';
import { cleanOutbox } from '../outbox';
import { showBookingTimes } from './bookings';
import type { Job } from './job';
import { addUserRecord, countCustomers, countReplies, countSubscriptions } from './users';

const JOBS: readonly Job[] = [countCustomers, countSubscriptions, countReplies, showBookingTimes];

/** Work of the clock, once a minute and whenever a test moves the clock. */
const EVERY_MINUTE: readonly ((context: Context) => Promise<void>)[] = [cleanOutbox];

export interface RunningJobs {
  /** Runs the clock's work now. */
  tick(): Promise<void>;
  /** Resolves when no work is waiting. */
  settled(): Promise<void>;
  stop(): Promise<void>;
}

export function startJobs(context: Context): RunningJobs {
  const { documents } = context.own;
  const paths = JOBS.flatMap((job) => job.follows.map((path) => ({ job, collection: path.split('/').at(-2) ?? '', idsOf: pattern(path) })));

  // One after the other, in the order of the changes: two runs for one record never meet.
  let waiting = 0;
  let queue = Promise.resolve();
  const enqueue = (work: () => Promise<void> | void) => {
    waiting++;
    queue = queue
      .then(work)
      .catch((error: unknown) => console.error('A job failed:', error))
      .finally(() => waiting--);
    return queue;
  };
  const settled = async () => {
    while (waiting) await queue;
  };

  const unwatch = documents.watch(({ changes }) => {
    for (const { path } of changes)
      for (const { job, idsOf } of paths) {
        const ids = idsOf(path);
        if (ids) void enqueue(() => job.settle(ids, context));
      }
  });

  context.accounts.onCreated((account) => addUserRecord(account, context));
  void enqueue(async () => {
    for (const account of context.accounts.all()) await addUserRecord(account, context);
  });
  for (const { job, collection, idsOf } of paths)
    void enqueue(async () => {
      let seen = 0;
      for (const { path } of documents.query('', { from: [{ collectionId: collection, allDescendants: true }] })) {
        const ids = idsOf(path);
        if (ids) await job.settle(ids, context);
        if (++seen % 500 === 0) await setImmediate();
      }
    });

  const tick = () =>
    enqueue(async () => {
      for (const work of EVERY_MINUTE) await work(context);
    });
  const timer = setInterval(() => void tick(), 60_000);

  return {
    tick,
    settled,
    async stop() {
      clearInterval(timer);
      unwatch();
      await settled();
    },
  };
}

/** Answers the ids in a path of the given form, or null for every other path. */
function pattern(form: string): (path: string) => Record<string, string> | null {
  const expression = new RegExp(`^${form.replace(/\{(\w+)\}/g, '(?<$1>[^/]+)')}$`);
  return (path) => expression.exec(path)?.groups ?? null;
}
