import { setTimeout as pause } from 'node:timers/promises';
import { MINUTE } from '../../src/rules/duration';
import type { Context } from '../context';
import type { DocumentChange } from '../firestore/types';
import { noteForgottenCharges } from '../sales/charge';
import { noteOffers } from '../sales/former-offers';
import { holdToCardPayments } from '../sales/note';
import { endHolds, holdToPlaces } from '../sales/places';
import { judgeBookings } from '../sales/prices';
import { finishRefunds, refundBookings } from '../sales/refund';
import { finishBillingChanges } from '../subscriptions';
import { moveBookings, showBookingTimes, tellCustomers } from './bookings';
import { dropOtherClasses, refreshClasses } from './classes';
import { moveDesks } from './desks';
import { JobGroup, type Work } from './job-group';
import { clearAway } from './marks';
import { deliver, noteChannels, sendNotifications } from './notifications';
import { sendReminders } from './reminders';
import { tellStaff } from './staff-notices';
import { tellOfStatus } from './status-notices';
import { followBills } from './subscription-bills';
import { holdToBillings, recordPayments } from './subscription-payments';
import { followSupport, moveRequests } from './support';
import { addUserRecord, countCustomers, countSubscriptions, notePassword, settleUsers } from './users';
import { tellOtherSystems } from './webhooks';

const MAIN: Work = {
  jobs: [
    countCustomers,
    countSubscriptions,
    followSupport,
    moveRequests,
    recordPayments,
    dropOtherClasses,
    holdToPlaces,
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
  ],
  everyMinute: [endHolds],
  everyDay: [refreshClasses],
};

/** The card provider may be slow to answer. */
const BILLING: Work = {
  jobs: [holdToBillings, refundBookings],
  everyMinute: [({ payments }) => payments.passTime(), followBills, finishBillingChanges, noteForgottenCharges, finishRefunds],
  everyDay: [clearAway], // after a long break it would forget which bills were followed already
};

/** Thousands of customers and records may have to leave a deleted location. */
const MOVES: Work = { jobs: [settleUsers, moveDesks] };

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
  const main = new JobGroup(context, 'openRecords', MAIN);
  const billing = new JobGroup(context, 'openBillings', BILLING);
  const moves = new JobGroup(context, 'openMoves', MOVES);
  const groups = [billing, moves, main];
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
  for (const account of accounts.all()) main.turns.add(account.uid, () => addUserRecord(account, context));

  const last = own.read<Settled>(SETTLED);
  const missed = last?.round === ROUND ? documents.changedSince(last.version) : null;
  const open = groups.flatMap((group) => group.openPaths);
  const paths = missed ? [...open, ...missed.map(({ path }) => path)] : Array.from(documents.all(), ({ path }) => path);
  for (const path of new Set(paths)) follow({ path });

  const tick = async () => {
    for (const group of groups) group.tick(clock.now());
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
      const asking = Promise.race([billing.turns.stop(), pause(GRACE, null, { ref: false })]);
      await Promise.all([asking, moves.turns.stop(), main.turns.stop()]);
      await noteSettled();
      unwatch();
    },
  };
}
