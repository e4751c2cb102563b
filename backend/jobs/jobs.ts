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
  holdToBillings,
  recordPayments,
  dropOtherClasses,
  showBookingTimes,
  noteOffers,
  moveBookings,
  judgeBookings,
  ...holdToCardPayments,
  refundBookings,
  tellCustomers,
  tellOfStatus,
  sendNotifications,
  deliver,
  sendReminders,
  noteChannels,
  tellStaff,
  ...tellOtherSystems,
];

/** Work of the clock, once a minute and whenever a test moves the clock. */
const EVERY_MINUTE: readonly ((context: Context) => Promise<void>)[] = [endHolds, ({ payments }) => payments.passTime(), followBills];

const EVERY_DAY: readonly ((context: Context) => Promise<unknown>)[] = [refreshClasses, clearAway];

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
const ROUND = 3;

/** So long a stop goes on with what is waiting. The next start makes up for the rest. */
const GRACE = 1000;

export function startJobs(context: Context): RunningJobs {
  const { own, clock, accounts } = context;
  const { documents } = own;
  const forms = JOBS.flatMap((job) => job.follows.map((form) => ({ job, idsOf: pattern(form) })));

  const open = new OpenRecords(own);
  let news = false;
  const tell = async (path: string) => {
    news = true;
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

  const turns = new Turns();
  const follow = (change: DocumentChange) => {
    if (forms.some(({ idsOf }) => idsOf(change.path))) turns.add(ownerOf(change), () => tell(change.path));
  };
  const unwatch = documents.watch(({ changes }) => changes.forEach(follow));
  const noteSettled = async () => {
    if (!news || !turns.empty) return;
    news = false;
    await own.replace(SETTLED, { version: documents.version, round: ROUND });
  };

  accounts.onCreated((account) => addUserRecord(account, context));
  accounts.onPasswordChosen((account) => notePassword(account, context));
  for (const account of accounts.all()) turns.add(account.uid, () => addUserRecord(account, context));

  const settled = own.read<Settled>(SETTLED);
  const missed = settled?.round === ROUND ? documents.changedSince(settled.version) : null;
  const paths = missed ? [...open.paths(), ...missed.map(({ path }) => path)] : Array.from(documents.all(), ({ path }) => path);
  for (const path of new Set(paths)) follow({ path });

  let day = 0;
  const tick = async () => {
    const now = clock.now();
    for (const path of open.due(now)) follow({ path, after: documents.get(path) });
    for (const work of EVERY_MINUTE) turns.add(CLOCK, () => work(context));
    if (+now - day >= DAY) {
      day = +now;
      for (const work of EVERY_DAY) turns.add(CLOCK, () => work(context));
    }
    await turns.done();
    await noteSettled();
  };
  const timer = setInterval(() => void tick(), MINUTE);

  return {
    tick,
    settled: () => turns.done(),
    async stop() {
      clearInterval(timer);
      await Promise.race([turns.done(), pause(GRACE, null, { ref: false })]);
      await turns.stop();
      await noteSettled();
      unwatch();
    },
  };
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
