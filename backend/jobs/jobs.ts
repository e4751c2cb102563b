import { setImmediate } from 'node:timers/promises';
import type { Context } from '../context';
import { noteOffers } from '../former-offers';
import { cleanNotices, cleanOutbox } from '../outbox';
import { judgeBookings } from '../prices';
import { notePaidBookings, showBookingTimes, tellCustomers } from './bookings';
import { holdToCardPayments } from './card-payments';
import { refreshClasses } from './classes';
import { endHolds } from './holds';
import type { Job } from './job';
import { noteChannels, sendNotifications } from './notifications';
import { sendReminders } from './reminders';
import { tellStaff } from './staff-notices';
import { followBills } from './subscription-bills';
import { holdToBillings, recordPayments } from './subscription-payments';
import { followSupport, moveRequests } from './support';
import { addUserRecord, countCustomers, countSubscriptions, notePassword, settleUsers } from './users';
import { tellOtherSystems } from './webhooks';

const JOBS: readonly Job[] = [
  settleUsers,
  countCustomers,
  countSubscriptions,
  followSupport,
  moveRequests,
  holdToBillings,
  recordPayments,
  showBookingTimes,
  noteOffers,
  judgeBookings,
  ...holdToCardPayments,
  notePaidBookings,
  tellCustomers,
  sendNotifications,
  sendReminders,
  noteChannels,
  tellStaff,
  ...tellOtherSystems,
];

/** Work of the clock, once a minute and whenever a test moves the clock. */
const EVERY_MINUTE: readonly ((context: Context) => Promise<void>)[] = [
  cleanOutbox,
  endHolds,
  ({ payments }) => payments.passTime(),
  followBills,
];

const EVERY_DAY: readonly ((context: Context) => Promise<unknown>)[] = [refreshClasses, cleanNotices];
const DAY = 24 * 3600_000;

export interface RunningJobs {
  /** Runs the clock's work now. */
  tick(): Promise<void>;
  /** Resolves when no work is waiting. */
  settled(): Promise<void>;
  stop(): Promise<void>;
}

export function startJobs(context: Context): RunningJobs {
  const { documents } = context.own;
  const forms = JOBS.flatMap((job) => job.follows.map((form) => ({ job, idsOf: pattern(form) })));

  // One after the other, in the order of the changes: two runs for one record never meet.
  let waiting = 0;
  let queue = Promise.resolve();
  const enqueue = (work: () => Promise<void>) => {
    waiting++;
    return (queue = queue.then(work).finally(() => waiting--));
  };
  /** One failure must not hold up the work behind it. */
  const attempt = async <T>(work: () => Promise<T> | T): Promise<T | null> => {
    try {
      return await work();
    } catch (error) {
      console.error('A job failed:', error);
      return null;
    }
  };
  const settled = async () => {
    while (waiting) await queue;
  };

  /** When jobs want to be told of a record again. Nothing is stored: a start tells them of every record. */
  const again = new Map<string, Date>();
  const tell = async (path: string) => {
    again.delete(path);
    for (const { job, idsOf } of forms) {
      const ids = idsOf(path);
      const next = ids && (await attempt(() => job.settle(ids, context, path)));
      if (next && !((again.get(path) ?? next) < next)) again.set(path, next);
    }
  };
  const unwatch = documents.watch(({ changes }) => {
    const followed = changes.filter(({ path }) => forms.some(({ idsOf }) => idsOf(path)));
    for (const { path } of followed) void enqueue(() => tell(path));
  });

  context.accounts.onCreated((account) => addUserRecord(account, context));
  context.accounts.onPasswordChosen((account) => notePassword(account, context));
  void enqueue(async () => {
    for (const account of context.accounts.all()) await attempt(() => addUserRecord(account, context));
  });
  void enqueue(async () => {
    const paths = Array.from(documents.all(), ({ path }) => path);
    for (const [index, path] of paths.entries()) {
      await tell(path);
      if (index % 500 === 499) await setImmediate();
    }
  });

  let day = 0;
  const tick = () =>
    enqueue(async () => {
      const now = context.clock.now();
      const due = [...again].filter(([, time]) => time <= now).sort(([, one], [, other]) => +one - +other);
      for (const [path] of due) await tell(path);
      for (const work of EVERY_MINUTE) await attempt(() => work(context));
      if (+now - day < DAY) return;
      day = +now;
      for (const work of EVERY_DAY) await attempt(() => work(context));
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
  return (path) => {
    const match = expression.exec(path);
    return match && { ...match.groups };
  };
}
