/*
 * Gives the demo people a past: staff notes, tasks, orders, reward adjustments, a cart, a push
 * token and session logs. seedCustomers first makes sure that the newcomers have accounts, then
 * goes through the stories one by one, and at the end adds a few records for single customers. A
 * story's key is tied to a user by the uid "demo-" plus that key, so the two must agree. Record
 * ids are fixed, which lets a second run overwrite what it wrote in batches rather than add to it.
 */
import { cartPath } from '../../src/records/order';
import { PRODUCT, type Product } from '../../src/records/product';
import { pushTokensPath } from '../../src/records/push-token';
import { rewardCountsPath, rewardLogsPath } from '../../src/records/reward-program';
import { type LogEntry, type SessionLog, sessionLogsPath } from '../../src/records/session-log';
import { newStaffNote, staffNotesPath } from '../../src/records/staff-note';
import { blankStaffTask, staffTasksPath } from '../../src/records/staff-task';
import { userPath } from '../../src/records/user';
import { newLine } from '../../src/rules/cart';
import { DAY, MINUTE } from '../../src/rules/duration';
import { orderedCopy } from '../../src/rules/price';
import { utcTime } from '../../src/rules/schedule';
import { addOrders, type Sale } from './orders';
import { drawRegulars } from './regulars';
import type { Seed } from './seed';

interface Story {
  /** For how many days he has had his account. */
  since: number;
  /**
   * Handed to addOrders together with the story's key; a story without sales skips that call.
   */
  sales?: Sale[];
  /** What staff have written down, and how many days ago. */
  records?: [days: number, content: string][];
  /** What they still want to do, and in how many days; done ones are over. */
  tasks?: { due: number | null; name: string; description?: string; complete?: boolean }[];
  /** By programme, what staff have given or taken by hand. */
  adjusted?: Record<string, number>;
}

/** Those who appear in the stories of other areas too. */
const STORIES: Record<string, Story> = {
  customer: {
    since: 212,
    records: [
      [188, 'First visit. Sits all day, wants to pick up her niece without thinking about it.'],
      [34, 'Called on phone. Connected. Twisted her ankle on the creek path, nothing torn. No jumps until she says so.'],
      [3, 'Asked about a gift card for her mother. 70, has never been to a gym, likes to dance.'],
    ],
    tasks: [
      {
        due: 0.2,
        name: 'Call about the ankle',
        description: 'Four weeks are over. If she walks stairs without pain, skipping rope again.',
      },
      { due: 5, name: 'New programme', description: 'The four weeks on her sheet end on Friday.' },
      { due: -30, name: 'Followup', description: 'Does the morning class suit her?', complete: true },
    ],
    adjusted: { bar: 2 },
  },
  ava: {
    since: 163,
    sales: [
      { days: 11, status: 'ready', paid: 'eftpos', lines: [['bottle', 1]] },
      { days: 48, status: 'ready', paid: 'cash', lines: [['shake', 2, 'cocoa']] },
      { days: 140, status: 'ready', paid: 'eftpos', lines: [['mat', 1, 'long'], ['towels', 1]] }, // prettier-ignore
    ],
    records: [
      [120, 'Would like to coach the early class herself one day. Told her about the course in March.'],
      [16, 'Sent email. Dates and price of the course.'],
    ],
    tasks: [{ due: 2, name: 'Ask about the course', description: 'She has to enrol before the end of the month.' }],
    adjusted: { bar: 4, miles: 60 },
  },
  jack: {
    since: 48,
    records: [
      [2, 'Called on phone. Left voice message.'],
      [1, 'Sent sms. His card was refused, asked him to add another one.'],
    ],
    tasks: [{ due: -1, name: 'Card refused', description: 'No answer yet. Catch him after Thursday pilates.' }],
  },
  tom: {
    since: 36,
    records: [[6, 'Moves to Hobart. Gave him the address of a good place there.']],
    tasks: [{ due: null, name: 'Write to Tom', description: 'Hear how he has settled in.' }],
  },
  ethan: { since: 5, records: [[4, 'Came with Ava. Two trial classes, then he decides.']] },
  grace: {
    since: 1,
    tasks: [{ due: 1, name: 'Welcome call', description: 'Asks whether pilates is something for a bad knee.' }],
  },
  staff: { since: 840 },
  manager: { since: 1105 },
  director: { since: 1460 },
  developer: { since: 390 },
};

/** Joined this week; so far they are only known at the counter. */
const NEWCOMERS = ['ethan', 'grace'];

/** One evening on the customer's phone, on which a page would not load. */
function evening(begun: Date): Omit<SessionLog, 'id'> {
  // The unary plus turns the date into milliseconds, so the entry at second 31 is stamped 31,000
  // milliseconds after the evening began.
  const entry = (second: number, type: LogEntry['type'], log: string): LogEntry => ({ type, log, time: new Date(+begun + second * 1000) });
  const logs = [
    entry(0, 'route', '/home'),
    entry(1, 'log', 'uid : demo-customer'),
    entry(9, 'route', '/bookables/massage'),
    entry(31, 'warn', 'The connection was lost.'),
    entry(33, 'err', 'Error: Failed to fetch'),
    entry(52, 'event', 'booking_sent'),
  ];
  // The session's own time is a minute after its start, which puts it behind the last entry at
  // second 52. The caller adds the id, because the same evening is stored several times.
  return { logs, platforms: ['mobile', 'iphone', 'ios'], time: new Date(+begun + MINUTE), type: 'analytics', version: '3.1.0' };
}

/** What staff know of their customers besides what these have done themselves. */
export const seedCustomers: Seed = async (context, files) => {
  const { own, clock, accounts } = context;
  // Positive days lie ahead and negative ones behind, so notes negate their count while tasks pass
  // theirs as it is.
  const at = (days: number) => new Date(clock.now().getTime() + days * DAY);
  // This goes before the stories, since ethan and grace have stories of their own that write under
  // the same uids.
  for (const { firstName, lastName, email, phone, photo } of await drawRegulars(files)) {
    // The comparison is exact, so a regular's first name has to be written in lower case like the
    // keys of STORIES. One without an email is skipped, as the account is looked up by it.
    if (!email || !NEWCOMERS.includes(firstName ?? '')) continue;
    const uid = `demo-${firstName}`;
    // Looking first keeps a second run from creating the account again; the update below happens
    // either way.
    if (!accounts.find(email)) await accounts.create({ uid, email, password: null, displayName: `${firstName} ${lastName}` });
    await own.update(userPath(uid), { phone, photo, activeLocation: 'richmond' });
  }
  for (const [name, { since, sales, records = [], tasks = [], adjusted = {} }] of Object.entries(STORIES)) {
    const uid = `demo-${name}`;
    await own.update(userPath(uid), { signedUp: at(-since), version: '3.1.0' });
    if (sales) await addOrders(context, uid, sales, name);
    await own.batch((batch) => {
      // The id is the position in the list, so a note put in front of the others moves each of
      // them to the next id.
      records.forEach(([days, content], index) =>
        batch.replace(`${staffNotesPath(uid)}/demo-${index}`, { ...newStaffNote(at(-days), content), id: `demo-${index}` }),
      );
      // The due count is taken out of the rest, so that only the date made from it is stored.
      tasks.forEach(({ due, ...known }, index) => {
        const dueTime = due === null ? null : at(due);
        // A task without a date gets null for both dueTime and hhmmutc. A due of 0.2 lies 4.8
        // hours ahead, and -30 lies thirty days back. What the story says, such as complete, goes
        // over the blank task's values.
        const task = { ...blankStaffTask(), ...known, id: `demo-${index}`, dueTime, hhmmutc: dueTime && utcTime(dueTime) };
        batch.replace(`${staffTasksPath(uid)}/${task.id}`, task);
      });
      for (const [program, amount] of Object.entries(adjusted)) {
        // Merged, not replaced, because all programmes of a user share one record: ava's bar 4 has
        // to survive when miles 60 follows. For the customer only the log entry below is written,
        // and the count is left alone here.
        if (name !== 'customer') batch.merge(rewardCountsPath(uid), { [program]: amount });
        batch.replace(`${rewardLogsPath(uid)}/demo-${program}`, { id: `demo-${program}`, program, amount, time: at(-10) });
      }
    });
  }

  // The product must be stored before this runs, as the cast takes it for granted.
  const bands = newLine(orderedCopy(own.read<Product>(`${PRODUCT.path}/bands`) as Product, []), 1);
  const token = { token: 'demo-iphone', userId: 'demo-ava', platforms: ['mobile', 'ios'], time: at(-20) };
  await own.batch((batch) => {
    batch.replace(`${cartPath('demo-ava')}/demo`, { ...bands, id: 'demo' });
    // The token is both the key of the record and a field in it, and its userId names the same
    // user as the path.
    batch.replace(`${pushTokensPath('demo-ava')}/${token.token}`, token);
    // The same evening is stored three times, begun 12, 4 and 1 days ago, with the times of its
    // entries moved along.
    for (const days of [12, 4, 1])
      batch.replace(`${sessionLogsPath('demo-customer')}/demo-${days}`, { ...evening(at(-days)), id: `demo-${days}` });
  });
};
