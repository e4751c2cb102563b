import { readFileSync } from 'node:fs';
import type { Comparison } from '../../src/records/stored';
import { toStructuredQuery } from '../firestore/query';
import type { Access, Caller, DatabaseError, Fields, StoredDocument, StructuredQuery } from '../firestore/types';
import { toFields } from '../firestore/values';
import { firestoreAccess, storageAccess } from './access';
import { OfficialProject } from './official';
import { readRules, type Service } from './rules';

const read = (file: string, service: Service) => readRules(readFileSync(file, 'utf8'), service);
const document = (path: string, record: object): StoredDocument => ({ path, fields: toFields(record), created: 0, updated: 0 });

const TEAM = ['staff', 'manager', 'director'];
const PEOPLE = ['visitor', 'anna', 'bert', 'developer', ...TEAM];
const roles = new Set(['developer', ...TEAM].map((role) => `users/${role}/groups/${role}`));
const caller = (name: string): Caller => (name === 'visitor' ? null : { uid: name, token: {} });

/** Everybody who may do it, in the words of the table. */
function allowed(act: (caller: Caller) => void): string {
  return inWords(
    PEOPLE.filter((name) => {
      try {
        act(caller(name));
        return true;
      } catch {
        return false;
      }
    }),
  );
}

function inWords(able: string[]): string {
  const words: [string, string[]][] = [
    ['all', PEOPLE],
    ['users', PEOPLE.slice(1)],
    ['team', TEAM],
  ];
  const [word, group] = words.find(([, group]) => group.every((name) => able.includes(name))) ?? ['', []];
  return [...able.filter((name) => !group.includes(name)), word].filter(Boolean).join(' ') || 'nobody';
}

/** The record that is stored under every path of the table, unless the row says otherwise. */
const STORED = { id: null, uid: 'anna', status: 'new', type: 'all', email: 'anna@example.com', staff: false };

type Operation = 'get' | 'list' | 'everywhere' | 'create' | 'update' | 'delete';

/** With a running emulator of the platform's database, the same table is put to that. */
const EMULATOR = process.env['FIRESTORE_EMULATOR_HOST'];

function attempt(rules: string, operation: Operation, path: string, change: object = {}, stored: object = STORED) {
  const before = document(path, stored);
  const isStored = (wanted: string) => (operation !== 'create' && wanted === path) || roles.has(wanted);
  const documents = { get: (wanted: string) => (isStored(wanted) ? document(wanted, stored) : undefined) };
  const access: Access = firestoreAccess(files[rules], documents);
  const after = toFields({ ...stored, ...change });
  const where = Object.entries(change).map(([field, value]): [string, Comparison, unknown] => [field, '==', value]);
  const { parent, query } = toStructuredQuery(path.slice(0, path.lastIndexOf('/')), { where, everywhere: operation === 'everywhere' });
  if (EMULATOR) return askOfficially(rules, operation, { path, before: before.fields, after, parent, query });
  return allowed((caller) => {
    if (operation === 'get') return access.get(caller, path);
    if (operation === 'create') return access.write(caller, path, undefined, after, new Map());
    if (operation === 'update') return access.write(caller, path, before, after, new Map());
    if (operation === 'delete') return access.write(caller, path, before, null, new Map());
    return access.list(caller, parent, query);
  });
}

interface Asked {
  path: string;
  before: Fields;
  after: Fields;
  parent: string;
  query: StructuredQuery;
}

/** Each person asks in a project of his own, so that all can ask at once. */
async function askOfficially(rules: string, operation: Operation, { path, before, after, parent, query }: Asked): Promise<string> {
  const answers = PEOPLE.map(async (name) => {
    const project = await (projects[`${rules}-${name}`] ??= openProject(rules, name));
    const document = project.name(path);
    const uid = caller(name)?.uid ?? null;
    await project.store(operation === 'create' ? { delete: document } : { update: { name: document, fields: before } });
    const answer =
      operation === 'get'
        ? await project.get(uid, document)
        : operation === 'list' || operation === 'everywhere'
          ? await project.list(uid, operation === 'list' ? parent : '', query)
          : await project.write(uid, operation === 'delete' ? { delete: document } : { update: { name: document, fields: after } });
    await project.store(roles.has(path) ? { update: { name: document } } : { delete: document });
    return answer;
  });
  const able = await Promise.all(answers);
  return inWords(PEOPLE.filter((_, index) => able[index]));
}

const projects: Record<string, Promise<OfficialProject>> = {};

async function openProject(rules: string, name: string): Promise<OfficialProject> {
  const project = new OfficialProject(`http://${EMULATOR}`, `${rules}-${name}`);
  await project.load(readFileSync(rules === 'app' ? 'firestore.rules' : 'platform.rules', 'utf8'));
  await project.store(...[...roles].map((role) => ({ update: { name: project.name(role), fields: {} } })));
  return project;
}

const files = {
  app: read('firestore.rules', 'cloud.firestore'),
  maker: read('platform.rules', 'cloud.firestore'),
} as Record<string, ReturnType<typeof readRules>>;

/** For whole trees: who may get, list, create, update and delete. One word stands for all that follow. */
const TREES: [paths: string, get: string, list?: string, create?: string, update?: string, remove?: string][] = [
  ['theme/theme pages/p features/features profileSettings/profileSettings openingHours/openingHours', 'all', 'all', 'team'],
  ['location/location/locations/l groups/groups/groups/g groups/groups/collections/c', 'all', 'all', 'team'],
  ['notificationSettings/notificationSettings/notificationTopics/t shipping/shipping/shippingMethods/s', 'all', 'all', 'team'],
  ['collections/collections/collections/c productOptions/productOptions/productOptions/o', 'all', 'all', 'team'],
  ['productTags/productTags/productTags/t productSettings/productSettings products/p', 'all', 'all', 'team'],
  ['bookables/bookables/bookables/b bookableGroups/bookableGroups/bookableGroups/g', 'all', 'all', 'team'],
  ['subscribables/subscribables subscribables/subscribables/subscribables/s subscribableGroups/g', 'all', 'all', 'team'],
  ['rewardPrograms/rewardPrograms/programs/p rewardProgramGroups/g sequences/s sequenceGroups/g', 'all', 'all', 'team'],
  ['sequenceSettings/sequenceSettings forms/formSettings forms/forms/forms/f formCollections/c', 'all', 'all', 'team'],
  ['content/c contentContainers/c contentSettings/contentSettings', 'all', 'all', 'team'],
  ['contentContainerSettings/contentContainerSettings', 'all', 'all', 'team'],
  ['noteCollections/noteCollections/noteCollections/n noteCollectionGroups/g custom/display/f/1', 'all', 'all', 'team'],
  ['rewardPrograms/rewardPrograms/programs/p/leaderboard/anna', 'all', 'all', 'anna team', 'anna team', 'team'],
  ['checkoutSettings/checkoutSettings staffDisplay/l', 'users', 'users', 'team'],
  ['failsafelock/failsafelock', 'all', 'nobody'],
  ['products/p/inventory/i media/m custom/staff/f/1 subscriptionPayments/p', 'team'],
  ['ordersArchive/a bookingsArchive/a formSubmissionArchive/a subscriptionPaymentsArchive/a feedbackArchive/a', 'team'],
  ['news/n', 'all', 'team'],
  ['mediaDistributor/m', 'all', 'team'],
  ['orders/o formSubmissions/f', 'anna team', 'team', 'anna team', 'anna team', 'team'],
  ['bookings/b subscriptions/s', 'anna team', 'team', 'team', 'anna team', 'team'],
  ['bookingTimes/b', 'all', 'all', 'nobody'],
  ['bookingHolds/anna cardPayments/booking_b', 'nobody'],
  ['bookingPlaceholders/p', 'users', 'users', 'team'],
  ['feedback/f', 'team', 'team', 'anna', 'team'],
  ['osSupportRequests/r', 'team', 'team', 'nobody', 'nobody', 'team'],
  ['users/anna', 'anna team', 'team', 'nobody', 'anna team', 'nobody'],
  ['users/anna/groups/staff users/anna/groups/manager users/anna/groups/staff-north', 'anna team', 'anna team', 'team'],
  ['users/anna/groups/director', 'anna team', 'anna team', 'director', 'anna director'],
  ['users/anna/groups/developer', 'anna team', 'anna team', 'director', 'director', 'anna director'],
  ['users/anna/groups/gold users/anna/cart/1 users/anna/orders/1 users/anna/bookings/1', 'anna team'],
  ['users/anna/subscriptions/1 users/anna/shippingAddresses/1 users/anna/forms/1 users/anna/feedback/1', 'anna team'],
  ['users/anna/badges/badges users/anna/sequenceCompletions/1', 'anna team'],
  ['users/anna/contentEngagement/1 users/anna/reminders/1', 'anna team'],
  ['users/anna/rewards/rewards', 'anna team', 'anna team', 'team', 'anna team'],
  ['users/anna/customerNotes/1', 'anna team', 'anna team', 'team', 'team', 'team'],
  ['users/anna/pushTokens/1 users/anna/savedItems/1 users/anna/favourites/1 users/anna/media/1', 'anna team'],
  ['users/anna/support/1', 'anna team', 'anna team', 'anna team', 'anna team', 'team'],
  ['users/anna/staffNotes/1 users/anna/staffTasks/1', 'team'],
  ['users/anna/rewardlogs/1', 'team', 'team', 'team', 'nobody'],
  ['users/anna/logs/1', 'team', 'team', 'anna', 'nobody'],
  ['users/anna/notices/1', 'anna', 'anna', 'nobody', 'anna'],
  ['users/anna/custom/staff/f/1', 'anna team', 'anna team', 'anna'],
  ['users/anna/custom/display/f/1', 'all', 'all', 'anna'],
  ['users/anna/custom/user/f/1', 'anna'],
  ['users/tenant/submissions/1', 'nobody', 'nobody', 'team', 'nobody'],
  ['config/stripe/publishable/publishable config/analytics/trackingId/trackingId', 'all', 'all', 'team'],
  ['config/stripe/secret/secret', 'nobody', 'nobody', 'team'],
  ['config/email/sender/sender config/twilio/config/config config/stripe/hooks/h config/zuvo/webhooks/w', 'team'],
  ['config/channels/ready/ready', 'users', 'nobody'],
  ['friends/anna/friends/bert invoiceEvents/e unknown/1 users/anna/unknown/1 config/stripe', 'nobody'],
];

test.each(TREES.flatMap(([paths, ...who]) => paths.split(' ').map((path) => ({ path, who }))))('$path', async ({ path, who }) => {
  const operations: Operation[] = ['get', 'list', 'create', 'update', 'delete'];
  const found: string[] = [];
  for (const operation of operations) found.push(await attempt('app', operation, path));
  expect(found).toEqual(operations.map((_, index) => who[index] ?? who.at(-1)));
});

const COUNTS = Object.fromEntries(Array.from({ length: 99 }, (_, index) => [`programme${index}`, index]));

/** What hangs on the record: the change, or what a list asks for, and the record before. */
const RECORDS: [operation: Operation, path: string, change: object, who: string, stored?: object][] = [
  ['list', 'news/n', { status: 'sent' }, 'all'],
  ['list', 'news/n', { status: 'scheduled' }, 'team'],
  ['list', 'orders/o', { uid: 'anna' }, 'anna team'],
  ['list', 'bookings/b', { uid: null }, 'team'],
  ['get', 'orders/o', {}, 'team', { ...STORED, uid: null }],
  ['list', 'mediaDistributor/m', { type: 'all' }, 'all'],
  ['list', 'mediaDistributor/m', { type: 'group', userGroup: 'gold' }, 'users'],
  ['list', 'mediaDistributor/m', { type: 'uid' }, 'team'],
  ['list', 'mediaDistributor/m', { type: 'uid', uid: 'anna' }, 'anna team'],
  ['everywhere', 'users/anna/staffTasks/t', { complete: false }, 'team'],
  ['everywhere', 'users/anna/orders/o', { uid: 'anna' }, 'nobody'],

  ['create', 'users/staff/groups/manager', {}, 'manager director'],
  ['delete', 'users/manager/groups/manager', {}, 'staff director'],
  ['create', 'users/director/groups/staff', {}, 'team'],
  ['create', 'users/staff/groups/staff-north', {}, 'team'],
  ['create', 'users/anna/groups/gold', { id: 'gold' }, 'anna team'],
  ['create', 'users/anna/groups/gold', { id: 'staff' }, 'team'],
  ['update', 'users/anna/groups/gold', { id: 'silver' }, 'team'],
  ['delete', 'users/anna/groups/gold', {}, 'anna team', { id: 'staff' }],

  ['create', 'orders/o', { uid: null }, 'team'],
  ['create', 'orders/o', { time: { a: 1 } }, 'team'],
  ['update', 'orders/o', { paid: true, paidAt: new Date(), chargeId: 'c', price: 3 }, 'anna team'],
  ['update', 'orders/o', { status: 'ready' }, 'team'],
  ['update', 'orders/o', { uid: 'bert' }, 'team'],
  ['create', 'bookings/b', { uid: 'anna', mode: 'user', status: 'request' }, 'anna team'],
  ['create', 'bookings/b', { uid: 'anna', mode: 'pos', status: 'request' }, 'team'],
  ['update', 'bookings/b', { status: 'cancelled', cancelledBy: 'customer', refundedAmount: 5 }, 'anna team'],
  ['update', 'bookings/b', { status: 'confirmed' }, 'team'],
  ['update', 'bookings/b', { startTime: new Date() }, 'team'],
  ['create', 'subscriptions/s', { subscriptionId: 's' }, 'anna team'],
  ['create', 'subscriptions/s', { subscriptionId: 't' }, 'team'],
  ['update', 'subscriptions/s', { status: 'cancelled', cancelledDate: new Date(), reasonWhyCancelled: 'moved' }, 'anna team'],
  ['update', 'subscriptions/s', { status: 'active' }, 'team', { ...STORED, status: 'cancelled' }],
  ['update', 'subscriptions/s', { manualPause: true }, 'team'],
  ['update', 'formSubmissions/f', { id: 'f' }, 'anna team'],
  ['update', 'formSubmissions/f', { status: 'done' }, 'team'],
  ['create', 'feedback/f', { status: 'closed' }, 'nobody'],
  ['delete', 'bookingPlaceholders/p', {}, 'users', { end: new Date(Date.now() - 1000) }],
  ['delete', 'bookingPlaceholders/p', {}, 'team', { end: new Date(Date.now() + 3_600_000) }],
  ['create', 'rewardPrograms/rewardPrograms/programs/p/leaderboard/anna', { uid: 'bert' }, 'team'],
  ['create', 'rewardPrograms/rewardPrograms/programs/p/leaderboard/anna', { number: '412' }, 'team'],

  ['update', 'users/anna', { firstName: 'a', lastName: 'b', phone: '1', photo: 'x', activeLocation: 'l', version: '3' }, 'anna team'],
  ['update', 'users/anna', { validatedEmail: true, passwordUnknown: false, lastPurchase: new Date() }, 'anna team'],
  ['update', 'users/anna', { firstName: 'a'.repeat(2001) }, 'nobody'],
  ['update', 'users/anna', { version: 'a'.repeat(2001) }, 'nobody'],
  ['update', 'users/anna', { validatedEmail: 'a' }, 'nobody'],
  ['update', 'users/anna', { photo: ['x'] }, 'nobody'],
  ['update', 'users/anna', { email: 'maker@example.com' }, 'nobody'],
  ['update', 'users/anna', { firstName: 'a', stripeCustomerId: 'cus_1' }, 'nobody'],
  ['create', 'users/anna/rewards/rewards', { miles: 1, bar: 2.5 }, 'anna team', {}],
  ['update', 'users/anna/rewards/rewards', { miles: 1 }, 'anna team', COUNTS],
  ['update', 'users/anna/rewards/rewards', { miles: null }, 'team', COUNTS],
  ['update', 'users/anna/rewards/rewards', { programme28: '12' }, 'team', COUNTS],
  ['create', 'users/anna/customerNotes/1', { addedBy: 'customer' }, 'anna team'],
  ['create', 'users/anna/customerNotes/1', { addedBy: 'staff' }, 'team'],
  ['update', 'users/anna/customerNotes/1', { note: 'changed' }, 'anna team', { addedBy: 'customer' }],
  ['update', 'users/anna/customerNotes/1', { addedBy: 'staff' }, 'team', { addedBy: 'customer' }],
  ['update', 'users/anna/customerNotes/1', { note: 'changed' }, 'team', { addedBy: 'staff' }],
  ['update', 'users/anna/customerNotes/1', { complete: true, completedAt: new Date(), index: 2 }, 'anna team', { addedBy: 'staff' }],
  ['delete', 'users/anna/customerNotes/1', {}, 'anna team', { addedBy: 'customer' }],
  ['create', 'users/anna/support/1', { staff: true }, 'team'],
  ['create', 'users/anna/support/1', { uid: 'bert' }, 'team'],
  ['create', 'users/anna/support/1', { sentAt: ['x'] }, 'team'],
  ['update', 'users/anna/bookings/1', { startTime: { a: 1 } }, 'team'],
  ['update', 'users/anna/support/1', { content: 'changed' }, 'nobody'],
];

test.each(RECORDS)('%s %s %o: %s', async (operation, path, change, who, stored) => {
  expect(await attempt('app', operation, path, change, stored)).toBe(who);
});

test.each([
  ['users/t', 'all', 'nobody', 'nobody', 'all', 'nobody'],
  ['users/t/config/display', 'all', 'all', 'nobody'],
  ['users/t/messages/m', 'all', 'all', 'all', 'nobody'],
  ['links/l', 'all', 'all', 'all', 'nobody', 'all'],
  ['releases/r', 'all', 'all', 'nobody'],
  ['assets/a', 'all'],
])('maker %s: %s %s %s %s %s', async (path, ...who) => {
  const operations: Operation[] = ['get', 'list', 'create', 'update', 'delete'];
  const found: string[] = [];
  for (const operation of operations)
    found.push(await attempt('maker', operation, path, operation === 'update' ? { submitted: true } : {}));
  expect(found).toEqual(operations.map((_, index) => who[index] ?? who.at(-1)));
  expect(await attempt('maker', 'update', 'users/t', { name: 'other' })).toBe('nobody');
});

const MB = 1024 * 1024;
/** Files may look up two roles only: a director is let in as the staff that he also is. */
test.each([
  ['users/anna/media/picture1', 'image/png', 10 * MB, 'anna', 'anna'],
  ['users/anna/1', 'image/png', 10 * MB + 1, 'nobody', 'anna'],
  ['users/anna/1', 'text/html', 1, 'nobody', 'anna'],
  ['media/film 1', 'video/mp4', 50 * MB, 'staff manager', 'staff manager'],
  ['branding/navbarlogo', 'image/png', 50 * MB + 1, 'nobody', 'staff manager'],
  ['media/a/b', 'image/png', 1, 'nobody', 'nobody'],
])('file %s (%s, %i bytes): written by %s, read by %s', (path, contentType, size, writers, readers) => {
  const documents = { get: (wanted: string) => (roles.has(wanted) ? document(wanted, {}) : undefined) };
  const access = storageAccess(read('storage.rules', 'firebase.storage'), documents);
  const file = { size, contentType };
  expect(allowed((caller) => access.write(caller, path, file, null))).toBe(writers);
  expect(allowed((caller) => access.write(caller, path, file, file))).toBe(writers);
  expect(allowed((caller) => access.read(caller, path, file))).toBe(readers);
  expect(allowed((caller) => access.delete(caller, path, file))).toBe('nobody');
});

test('a refusal tells the developer which line asked for what', () => {
  const access = firestoreAccess(files['app'], { get: () => undefined });
  const before = document('users/anna', STORED);
  const reason = (act: () => void): string => {
    try {
      act();
    } catch (error) {
      return (error as DatabaseError).reason!();
    }
    return 'allowed';
  };
  expect(reason(() => access.write(caller('anna'), 'users/anna', before, toFields({ ...STORED, email: 'x' }), new Map()))).toMatch(
    /^update users\/anna by anna \(changes email\): .*line \d+ says no/,
  );
  expect(reason(() => access.list(caller('anna'), '', toStructuredQuery('news').query))).toMatch(
    /^list news\/\{id\} by anna: .*line \d+: the query does not fix "status" with ==/,
  );
});
