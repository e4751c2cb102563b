import { setTimeout as pause } from 'node:timers/promises';
import { USERS } from '../../src/records/user';
import { DAY, MINUTE } from '../../src/rules/duration';
import type { Context } from '../context';
import type { DocumentChange } from '../firestore/types';
import { refundBookings } from '../functions/refunds';
import { noteOffers } from '../sales/former-offers';
import { holdToCardPayments } from '../sales/note';
import { judgeBookings } from '../sales/prices';
import { Turns } from '../turns';
import { moveBookings, showBookingTimes, tellCustomers } from './bookings';
import { dropOtherClasses, refreshClasses } from './classes';
import { moveDesks } from './desks';
import { endHolds } from './holds';
import type { Job } from './job';
import { clearAway } from './marks';
import { deliver, noteChannels, sendNotifications } from './notifications';
import { OpenRecords } from './open-records';
import { sendReminders } from './reminders';
import { tellStaff } from './staff-notices';
import { tellOfStatus } from './status-notices';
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
  moveDesks,
  recordPayments,
  dropOtherClasses,
  showBookingTimes,
  noteOffers,
  moveBookings,
  judgeBookings,
  ...holdToCardPayments,
  tellCustomers,
  tellOfStatus,
  sendNotifications,
  deliver,
  sendReminders,
  noteChannels,
  tellStaff,
  ...tellOtherSystems,
];

type ClockWork = (context: Context) => Promise<unknown>;

const EVERY_DAY: readonly ClockWork[] = [refreshClasses, clearAway];

/** Its work takes turns with that of each customer. */
const CLOCK = 'clock';

export interface RunningJobs {
  /** Runs the clock's work now. */
  tick(): Promise<void>;
  /** Resolves when no work is waiting. */
  settled(): Promise<void>;
  stop(): Promise<void>;
}

/** Up to which version of the database the jobs have seen to every change. */
interface Settled {
  version: number;
  round: number;
}
const SETTLED = 'server/jobs';
/** To be raised with a job that has to see older records too. */
const ROUND = 4;

/** So long a stop goes on with what is waiting. The next start makes up for the rest. */
const GRACE = 1000;

export function startJobs(context: Context): RunningJobs {
  const { own, clock, accounts } = context;
  const { documents } = own;
  const others = startGroup(context, 'openRecords', JOBS, [endHolds]);
  const groups = [
    // The card provider may be slow to answer.
    startGroup(context, 'openBillings', [holdToBillings, refundBookings], [({ payments }) => payments.passTime(), followBills]),
    others,
  ];
  let news = false;
  const follow = (change: DocumentChange) => {
    for (const group of groups) if (group.follow(change)) news = true;
  };
  const unwatch = documents.watch(({ changes }) => changes.forEach(follow));
  /** What one group writes may be work for another. */
  const settled = async () => {
    while (groups.some(({ turns }) => turns.running)) await Promise.all(groups.map(({ turns }) => turns.done()));
  };
  const noteSettled = async () => {
    if (!news || !groups.every(({ turns }) => turns.empty)) return;
    news = false;
    await own.replace(SETTLED, { version: documents.version, round: ROUND });
  };

  accounts.onCreated((account) => addUserRecord(account, context));
  accounts.onPasswordChosen((account) => notePassword(account, context));
  for (const account of accounts.all()) others.turns.add(account.uid, () => addUserRecord(account, context));

  const last = own.read<Settled>(SETTLED);
  const missed = last?.round === ROUND ? documents.changedSince(last.version) : null;
  const open = groups.flatMap((group) => group.open.paths());
  const paths = missed ? [...open, ...missed.map(({ path }) => path)] : Array.from(documents.all(), ({ path }) => path);
  for (const path of new Set(paths)) follow({ path });

  let day = 0;
  const tick = async () => {
    const now = clock.now();
    for (const group of groups) group.tick(now);
    if (+now - day >= DAY) {
      day = +now;
      for (const work of EVERY_DAY) others.turns.add(CLOCK, () => work(context));
    }
    await settled();
    await noteSettled();
  };
  const timer = setInterval(() => void tick(), MINUTE);

  return {
    tick,
    settled,
    async stop() {
      clearInterval(timer);
      await Promise.race([settled(), pause(GRACE, null, { ref: false })]);
      await Promise.all(groups.map(({ turns }) => turns.stop()));
      await noteSettled();
      unwatch();
    },
  };
}

/**
 * Jobs that wait for each other, and for nobody else, with work that is done once a minute and whenever a test moves the clock. What they have not done
 * with is kept in a collection of their own.
 */
function startGroup(context: Context, collection: string, jobs: readonly Job[], everyMinute: readonly ClockWork[] = []) {
  const { own } = context;
  const forms = jobs.flatMap((job) => job.follows.map((form) => ({ job, idsOf: pattern(form) })));
  const open = new OpenRecords(own, collection);
  const turns = new Turns();

  const tell = async (path: string) => {
    let [next, failed]: [Date | null, boolean] = [null, false];
    for (const { job, idsOf } of forms) {
      const ids = idsOf(path);
      try {
        const at = ids && (await job.settle(ids, context, path));
        if (at && !(next && next < at)) next = at;
      } catch (error) {
        console.error('A job failed:', error);
        failed = true;
      }
    }
    await (next || failed ? open.keep(path, next) : open.close(path));
  };

  /** Answers whether there is anything to do. */
  const follow = (change: DocumentChange): boolean => {
    const { path } = change;
    const followed = forms.filter(({ idsOf }) => idsOf(path));
    for (const { job } of followed) job.see?.(context, path);
    if (followed.length) turns.add(ownerOf(change), () => tell(path));
    return followed.length > 0;
  };

  const tick = (now: Date) => {
    for (const path of open.due(now)) follow({ path, after: own.documents.get(path) });
    for (const work of everyMinute) turns.add(CLOCK, () => work(context));
  };

  return { turns, open, follow, tick };
}

/** Whose record it is: a customer's folder bears his id, a record on a desk names him. */
function ownerOf({ path, before, after }: DocumentChange): string {
  const [collection, id] = path.split('/');
  if (collection === USERS) return id;
  const uid = (after ?? before)?.fields['uid'];
  return uid && 'stringValue' in uid ? uid.stringValue : '';
}

/** Answers the ids in a path of the given form, or null for every other path. */
function pattern(form: string): (path: string) => Record<string, string> | null {
  const expression = new RegExp(`^${form.replace(/\{(\w+)\}/g, '(?<$1>[^/]+)')}$`);
  return (path) => {
    const match = expression.exec(path);
    return match && { ...match.groups };
  };
}
