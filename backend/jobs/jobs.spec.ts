import { BOOKABLE, type Bookable, NEW_ITEMS, newWeeklyRule } from '../../src/records/bookable';
import { CHECKOUT_SETTINGS, type CheckoutSettings } from '../../src/records/checkout-settings';
import { LOCATION } from '../../src/records/location';
import { type Notice, noticesPath } from '../../src/records/notice';
import { WEEKDAYS } from '../../src/records/opening-hours';
import type { SupportRequest } from '../../src/records/support-request';
import { blankUser, type UserBadges, type UserRecord } from '../../src/records/user';
import { addEssentials } from '../essentials';
import { priceFor } from '../sales/prices';
import { refreshClasses } from './classes';
import { startJobs } from './jobs';
import { business, time } from './testing';

it('writes the record of an account whose creation was cut short, and leaves an existing one alone', async () => {
  const context = business();
  let jobs = startJobs(context);
  await jobs.stop();
  const user = context.own.read<ReturnType<typeof blankUser>>('users/anna');
  expect(user).toMatchObject({
    uid: 'anna',
    signedUp: time,
    firstName: 'anna',
    lastName: 'van dam',
    stripeCustomerId: null,
    lastPurchase: null,
  });

  await context.own.update('users/anna', { firstName: 'ann' });
  jobs = startJobs(context);
  await jobs.stop();
  expect(context.own.read('users/anna')).toMatchObject({ firstName: 'ann' });
});

it('counts each new customer, subscription and reply once, also when it is told of them again', async () => {
  const context = business();
  const { own } = context;
  let jobs = startJobs(context);
  await own.replace('staffDisplay/north', { newCustomers: 2, newSubscriptions: 0 });
  await own.replace('users/ben', blankUser('ben', 'ben@example.com', time));
  await own.update('users/ben', { activeLocation: 'north' });
  await own.update('users/ben', { activeLocation: 'south' });
  await own.add('subscriptions', { location: 'north' });
  await own.add('subscriptions', { location: 'gone' });
  await own.add('users/ben/support', { uid: 'ben' });
  await own.add('users/ben/support', { uid: 'staff member' });
  await jobs.stop();

  jobs = startJobs(context);
  await own.update('users/ben', { activeLocation: 'north' });
  await jobs.stop();
  expect(own.read('staffDisplay/north')).toMatchObject({ newCustomers: 3, newSubscriptions: 1 });
  expect(own.read('staffDisplay/gone')).toBeNull();
  expect(own.read<UserBadges>('users/ben/badges/badges')?.newSupportMessages).toBe(1);
});

it('gives everybody the only location, and leaves the choice among several', async () => {
  const context = business();
  const { own } = context;
  const jobs = startJobs(context);
  await jobs.settled();
  await own.replace(`${LOCATION.path}/north`, {});
  await own.replace('users/ben', blankUser('ben', 'ben@example.com', time));
  await jobs.settled();
  await own.replace(`${LOCATION.path}/south`, {});
  await own.replace('users/eva', blankUser('eva', 'eva@example.com', time));
  await own.update('users/anna', { activeLocation: 'south' });
  await jobs.settled();
  expect(own.readList<UserRecord>('users').map(({ activeLocation }) => activeLocation)).toEqual(['south', 'north', null]);

  await own.remove(`${LOCATION.path}/south`);
  await jobs.stop();
  expect(own.read('users/anna')).toMatchObject({ activeLocation: 'north' });
});

it('shows when a place is taken, never by whom, and catches up with what happened while it was down', async () => {
  const context = business();
  const { own } = context;
  const item = { ...NEW_ITEMS.ongoing('hour'), bookingLength: 2, postBookingPrepLength: 1 };
  const ongoingOptions = { ...BOOKABLE.blank().ongoingOptions, baseIntervalMins: 30, bookableItems: [item] };
  await own.replace(`${BOOKABLE.path}/room`, { ...BOOKABLE.blank(), type: 'ongoing', ongoingOptions, reservationMaxNumber: 3 });
  const endTime = new Date(+time + 3600_000);
  const booking = { uid: 'anna', firstName: 'anna', phone: '0400', bookableId: 'room', bookableItemId: 'hour', status: 'request' };
  const times = { startTime: time, endTime, number: 1, sentAt: time };
  const jobs = startJobs(context);
  await own.replace('bookings/1', { ...booking, ...times });
  await own.replace('bookings/2', { ...booking, ...times });
  await own.update('bookings/1', { status: 'confirmed' });
  await jobs.settled();
  const { bookingLength, splitBookingGap, splitBookingLength, postBookingPrepLength } = item;
  const shown = {
    id: '1',
    bookableId: 'room',
    bookableItemId: 'hour',
    status: 'confirmed',
    ...times,
    bookableItem: { id: 'hour', bookingLength, splitBookingGap, splitBookingLength, postBookingPrepLength },
    bookable: { ongoingOptions: { baseIntervalMins: 30 } },
  };
  expect(own.read('bookingTimes/1')).toEqual(shown);

  // A customer's own device has written these.
  const forged = { endTime: new Date('2099-01-01'), number: 1000, bookableItem: { ...item, postBookingPrepLength: 1e6 } };
  await own.replace('bookings/long', { ...booking, ...times, ...forged });
  await own.replace('bookings/nothing', { ...booking, ...times, bookableItemId: 'none' });
  await own.replace('bookings/nowhere', { ...booking, ...times, bookableId: null });
  await jobs.settled();
  expect(own.read('bookingTimes/long')).toEqual({ ...shown, id: 'long', status: 'request', number: 3 });
  expect(own.readList('bookingTimes').map(({ id }) => id)).toEqual(['1', '2', 'long']);

  // By now staff offer less time to fewer people: who has booked before keeps what he has.
  await own.update(`${BOOKABLE.path}/room`, { 'ongoingOptions.baseIntervalMins': 15, reservationMaxNumber: 1 });
  await own.update('bookings/long', { status: 'confirmed' });
  await jobs.settled();
  expect(own.read('bookingTimes/long')).toEqual({ ...shown, id: 'long', number: 3 });
  await jobs.stop();

  await own.remove('bookings/2');
  await own.update(`${BOOKABLE.path}/room`, { ongoingOptions: { ...ongoingOptions, bookableItems: [{ ...item, id: 'two hours' }] } });
  await own.update('bookings/1', { status: 'cancelled' });
  await own.replace('bookings/3', { ...booking, ...times, bookableItemId: 'two hours' });
  await startJobs(context).stop();
  expect(own.readList('bookingTimes').map(({ id }) => id)).toEqual(['1', '3', 'long']);
  expect(own.read('bookingTimes/1')).toEqual({ ...shown, status: 'cancelled' });
});

it('clears old messages away when their time has come', async () => {
  const context = business();
  const jobs = startJobs(context);
  context.outbox.send({ kind: 'mail', to: 'a@example.com', subject: 'Old', body: '' });
  const notice = () => context.own.add(noticesPath('anna'), { title: 'Hi', sentAt: context.clock.now() });
  await notice();
  context.clock.advance(29 * 24 * 3600_000);
  context.outbox.send({ kind: 'mail', to: 'a@example.com', subject: 'New', body: '' });
  const kept = await notice();
  await jobs.tick();
  expect(context.own.readList('outbox')).toHaveLength(2);
  context.clock.advance(2 * 24 * 3600_000);
  await jobs.tick();
  expect(context.own.readList('outbox')).toMatchObject([{ subject: 'New' }]);
  expect(context.own.readList(noticesPath('anna')).map(({ id }) => id)).toEqual([kept]);
  await jobs.stop();
});

it('reminds of a booking once, at its time, however often the backend starts', async () => {
  const context = business();
  const { own, clock } = context;
  const bodies = () => own.readList<{ body: string }>(noticesPath('ben'), { orderBy: ['sentAt'] }).map(({ body }) => body);
  await own.replace('users/ben', blankUser('ben', 'ben@example.com', time));
  const startTime = new Date(+clock.now() + 3 * 3600_000);
  const bookable = { ...BOOKABLE.blank(), firstReminder: -60, secondReminder: 30, bookingPaymentMessage: 'Please pay.' };
  const booking = { uid: 'ben', bookableName: 'Yoga', bookable, bookableItem: {}, startTime, notifyOn: ['confirmed'], status: 'request' };
  let jobs = startJobs(context);
  await own.replace('bookings/1', booking);
  await own.update('bookings/1', { status: 'confirmed' });
  await jobs.settled();
  expect(bodies()).toEqual([expect.stringMatching(/^booking confirmed/)]);
  clock.advance(2 * 3600_000 + 1000);
  await jobs.tick();
  await jobs.tick();
  await jobs.stop();
  expect(bodies().slice(1)).toEqual([expect.stringMatching(/^"Yoga" begins/)]);

  clock.advance(2 * 3600_000); // the second one falls due while it is down
  jobs = startJobs(context);
  await jobs.tick();
  await jobs.stop();
  expect(bodies().slice(2)).toEqual(['Please pay.']);
  expect(own.readList('outbox')).toHaveLength(3);
});

it.each([
  ['reminds nobody of', -60],
  ['asks nobody to pay for', 60],
])('%s a class that staff have deleted, until they put it back', async (_what, firstReminder) => {
  const context = business();
  const { own, clock } = context;
  const items = ['spin', 'yoga'].map((id) => ({ ...NEW_ITEMS.recurring(id), startTime: new Date(+clock.now() + 2 * 3600_000) }));
  const recurringOptions = { eventMaxCapacity: null, bookableItems: items };
  const bookable = {
    ...BOOKABLE.blank(),
    type: 'recurring' as const,
    recurringOptions,
    firstReminder,
    secondReminder: firstReminder + 45,
    bookingPaymentMessage: 'Please pay.',
  };
  await own.replace('users/ben', blankUser('ben', 'ben@example.com', time));
  await own.replace(`${BOOKABLE.path}/week`, bookable);
  for (const { id, startTime } of items) {
    const booked = { bookableId: 'week', bookableItemId: id, bookableName: id, bookable, bookableItem: {}, startTime };
    await own.replace(`bookings/${id}`, { ...booked, uid: 'ben', notifyOn: [], status: 'confirmed' });
  }
  let jobs = startJobs(context);
  await jobs.settled();
  await own.update(`${BOOKABLE.path}/week`, { 'recurringOptions.bookableItems': items.slice(1) });
  clock.advance((2.5 + firstReminder / 60) * 3600_000);
  await jobs.tick();
  await jobs.stop();
  const told = () => own.readList<Notice>(noticesPath('ben')).map(({ title }) => title);
  expect(told()).toEqual(['yoga']);

  await own.update(`${BOOKABLE.path}/week`, { 'recurringOptions.bookableItems': items });
  jobs = startJobs(context);
  clock.advance(0.4 * 3600_000);
  await jobs.tick();
  await jobs.stop();
  expect(told().sort()).toEqual(['spin', 'yoga', 'yoga']);
});

it('tells the customers of a new business that their order is ready, and that staff have cancelled their booking', async () => {
  const context = business();
  const { own, clock } = context;
  await addEssentials(context);
  const notifyOn = own.read<CheckoutSettings>(CHECKOUT_SETTINGS.path)?.onStatusBookingNotification;
  const startTime = new Date(+clock.now() + 50 * 3600_000);
  await own.replace('users/ben', blankUser('ben', 'ben@example.com', time));
  await own.replace('bookings/1', { uid: 'ben', bookable: BOOKABLE.blank(), bookableItem: {}, startTime, notifyOn, status: 'cancelled' });
  await own.replace('orders/1', { uid: 'ben', time: clock.now(), status: 'ready' });
  await startJobs(context).stop();
  const bodies = own.readList<Notice>(noticesPath('ben')).map(({ body }) => body);
  expect(bodies.sort()).toEqual(['Your order is ready.', expect.stringMatching(/^booking cancelled/)]);
});

it('tells once of the new time when staff move a booking', async () => {
  const context = business();
  const { own, clock } = context;
  const at = (hours: number) => new Date(+clock.now() + hours * 3600_000);
  const bookable = { ...BOOKABLE.blank(), firstReminder: null };
  await own.replace('users/ben', blankUser('ben', 'ben@example.com', time));
  const jobs = startJobs(context);
  await own.replace('bookings/1', {
    uid: 'ben',
    bookable,
    bookableItem: {},
    startTime: at(50),
    notifyOn: ['confirmed'],
    status: 'confirmed',
  });
  await jobs.settled();
  for (const change of [{ paid: true }, { startTime: at(70) }, { paid: false }]) {
    await own.update('bookings/1', change);
    await jobs.settled();
  }
  await jobs.stop();
  const [news, first, ...others] = own
    .readList<Notice>(noticesPath('ben'))
    .map(({ body }) => body)
    .sort();
  expect(news).toMatch(/^Your booking has a new time\. booking confirmed/);
  expect([news.endsWith(first), others]).toEqual([false, []]);
});

it.each([
  ['after they were set right', 'north', 'Australia/Brisbane', 'Australia/Melbourne'],
  ['after it has closed, and its bookings lie on the desk of another one', 'closed', 'Australia/Perth', 'Australia/Brisbane'],
])('tells the time by the clocks of the place also %s', async (_when, availableAt, openingHoursTz, locationTimezone) => {
  const context = business();
  const { own, clock } = context;
  const startTime = new Date('2030-01-08T08:00:00Z');
  clock.advance(+startTime - 3600_000 - +clock.now());
  const known = { uid: 'ben', bookableName: 'Spin', bookableItem: {}, startTime, status: 'confirmed' };
  const bookable = { ...BOOKABLE.blank(), availableAt };
  await own.replace('users/ben', blankUser('ben', 'ben@example.com', time));
  await own.replace(`${LOCATION.path}/north`, { ...LOCATION.blank(), openingHoursTz });
  await own.replace('bookings/1', { ...known, bookable, location: 'north', locationTimezone });
  await startJobs(context).stop();
  expect(own.readList(noticesPath('ben'))).toMatchObject([{ body: '"Spin" begins at 6:00 PM.' }]);
});

it('moves the bookings of a class with it, and tells of it once', async () => {
  const context = business();
  const { own, clock } = context;
  const at = (hours: number) => new Date(+clock.now() + hours * 3600_000);
  const spin = (hours: number) => ({ ...NEW_ITEMS.recurring('spin'), startTime: at(hours), endTime: at(hours + 1) });
  const bookable = { ...BOOKABLE.blank(), type: 'recurring' as const, firstReminder: null };
  const write = (item: object) => own.replace(`${BOOKABLE.path}/spin`, { ...bookable, recurringOptions: { bookableItems: [item] } });
  const [evening, later] = [spin(50), spin(51)];
  const [old, moved] = [evening, later].map(({ startTime, endTime }) => ({ startTime, endTime }));
  const known = { uid: 'ben', bookableId: 'spin', bookableName: bookable.name, bookable, bookableItem: evening, bookableItemId: 'spin' };
  const copies = (id: string) => [`bookings/${id}`, `users/ben/bookings/${id}`];
  const book = (id: string, status = 'confirmed') =>
    own.batch((batch) => copies(id).forEach((path) => batch.replace(path, { ...known, ...old, id, status, notifyOn: [status] })));
  await own.replace('users/ben', blankUser('ben', 'ben@example.com', time));
  const jobs = startJobs(context);
  await write(evening);
  for (const id of ['a full one', 'before']) await book(id);
  await book('cancelled', 'cancelled');
  await jobs.settled();
  vi.spyOn(own, 'batch').mockRejectedValueOnce(new Error('A document holds at most 1 MB.'));
  await write({ ...later, price: 12 });
  await jobs.settled();
  expect(['a full one', 'before'].map((id) => own.read(`bookings/${id}`))).toMatchObject([old, moved]);
  await write(spin(-51)); // a mistyped date
  await jobs.settled();
  const longer = { ...moved, endTime: at(53) };
  for (const seconds of [20, 0]) {
    await write({ ...later, ...longer, startTime: new Date(+moved.startTime! + seconds * 1000) }); // rules make classes with those of the clock
    await jobs.settled();
  }
  await book('on a page from before');
  await jobs.stop();
  for (const path of ['before', 'on a page from before'].flatMap(copies)) expect(own.read(path)).toMatchObject(longer);
  expect(priceFor(context, 'booking', 'ben', 'on a page from before')).toBe(0);
  expect(own.readList(noticesPath('ben'))).toHaveLength(6);
});

it('brings the classes of weekly rules once a day, and writes nothing without new ones', async () => {
  const context = business();
  const { own, clock } = context;
  clock.advance(new Date().setHours(36, 0, 0, 0) - Date.now()); // noon: late in the evening the next hour brings another class
  const rule = { ...newWeeklyRule(), id: 'spin', startTime: '9:30', days: WEEKDAYS.map((day) => ({ day, selected: true })) };
  await own.replace(`${BOOKABLE.path}/spin`, { ...BOOKABLE.blank(), type: 'recurring', recurranceConfigs: [rule] });
  await own.replace(`${LOCATION.path}/north`, LOCATION.blank());
  const count = () => own.read<Bookable>(`${BOOKABLE.path}/spin`)?.recurringOptions.bookableItems.length ?? 0;
  const jobs = startJobs(context);
  await jobs.tick();
  const [first, { version }] = [count(), own.documents];
  expect(first).toBeGreaterThanOrEqual(41);
  clock.advance(3600_000);
  await jobs.tick();
  expect([await refreshClasses(context), count(), own.documents.version]).toEqual([0, first, version]);
  clock.advance(24 * 3600_000);
  await jobs.tick();
  expect(count()).toBe(first + 1);
  clock.advance(99 * 24 * 3600_000);
  await jobs.tick();
  expect(count()).toBe(first); // those of before have gone
  await jobs.stop();
});

it('leaves each stored booking only the class that it is for', async () => {
  const context = business();
  const { own } = context;
  const paths = ['bookings/open', 'bookingsArchive/old', 'users/ben/bookings/old'];
  const bookable = { name: 'spin', recurringOptions: { bookableItems: [{ id: 'one' }, { id: 'other' }], days: 3 } };
  for (const path of paths) await own.replace(path, { uid: 'ben', bookable, bookableItem: { id: 'one' } });
  await startJobs(context).stop();
  for (const path of paths)
    expect(own.read(path)).toMatchObject({
      bookable: { name: 'spin', recurringOptions: { bookableItems: [], days: 3 } },
      bookableItem: { id: 'one' },
    });
});

it('opens a request for the staff with a customer’s message, keeps it current, and lets it rest once it was closed', async () => {
  const context = business();
  const { own } = context;
  let jobs = startJobs(context);
  const request = () => own.read<SupportRequest>('osSupportRequests/ben');
  const write = async (uid: string, messageContent: unknown, messageType = 'text', minute = 0) => {
    await own.add('users/ben/support', { uid, firstName: uid, messageType, messageContent, sentAt: new Date(+time + minute * 60_000) });
    await jobs.settled();
  };
  await own.replace('users/liam', blankUser('liam', 'liam@example.com', time));
  for (const group of ['staff', 'staff-north']) await own.replace(`users/liam/groups/${group}`, { name: group });
  await own.replace('users/ben', { ...blankUser('ben', 'ben@example.com', time), firstName: 'ben', activeLocation: 'north' });
  await write('liam', 'Hello');
  expect(request()).toBeNull();

  await write('ben', 'Is it open?', 'text', 1);
  await write('ben', 'Now?', 'text', 1);
  const start = '2027-03-02T09:30:00Z';
  await write('ben', { content: start, length: 30, location: 'Bar' }, 'appointment', 2);
  expect(request()).toMatchObject({ uid: 'ben', activeLocation: 'north', lastMessageFrom: 'ben', unseenNoBadge: 3 });
  expect(request()?.lastMessageContent).toMatch(/^Appointment: Tue 02 Mar .*, Bar$/);

  await own.update('users/ben', { activeLocation: 'south', firstName: 'benjamin' });
  await write('liam', 'Yes', 'text', 3);
  expect(request()).toMatchObject({ activeLocation: 'south', firstName: 'benjamin', lastMessageContent: 'Yes', unseenNoBadge: 0 });

  const heard = (uid: string) =>
    own.readList<Notice>(noticesPath(uid), { orderBy: ['sentAt'] }).map(({ title, body }) => `${title}: ${body}`);
  expect(heard('ben')).toEqual(['Liam has answered: Hello', 'Liam has answered: Yes']);
  expect(heard('liam')).toEqual(['Ben has a question: Is it open?']);

  await own.remove('osSupportRequests/ben');
  await jobs.stop();
  jobs = startJobs(context);
  await jobs.settled();
  expect(request()).toBeNull();

  await write('ben', { not: 'a message' }, 'text', 4);
  expect(request()).toMatchObject({ lastMessageContent: '', unseenNoBadge: 1 });
  await own.remove('users/ben');
  await jobs.stop();
  expect(request()).toBeNull();
});

it('brings a question to staff whatever location its customer has, and moves all that waits there when that one is deleted', async () => {
  const context = business();
  const { own } = context;
  let jobs = startJobs(context);
  const placeOf = (uid: string) => own.read<SupportRequest>(`osSupportRequests/${uid}`)?.activeLocation;
  for (const location of ['north', 'south']) {
    await own.replace(`${LOCATION.path}/${location}`, LOCATION.blank());
    await own.replace(`users/${location}`, blankUser(location, `${location}@example.com`, time));
    for (const group of ['staff', `staff-${location}`]) await own.replace(`users/${location}/groups/${group}`, { name: group });
  }
  for (const [uid, activeLocation] of Object.entries({ ben: null, eva: 'gone', tom: 'south' })) {
    await own.replace(`users/${uid}`, { ...blankUser(uid, `${uid}@example.com`, time), firstName: uid, activeLocation });
    await own.add(`users/${uid}/support`, { uid, messageType: 'text', messageContent: 'Hello', sentAt: time });
  }
  await jobs.settled();
  const heard = own.readList<Notice>(noticesPath('north')).map(({ title }) => title);
  expect(heard.sort()).toEqual(['Ben has a question', 'Eva has a question']);
  expect([placeOf('ben'), placeOf('eva'), placeOf('tom')]).toEqual(['north', 'north', 'south']);

  const desks = ['subscriptions', 'subscriptionPayments', 'formSubmissions', 'orders', 'bookings'];
  await own.replace('feedback/1', { uid: 'tom', location: 'south' });
  for (const desk of desks) await own.replace(`${desk}/1`, { uid: 'tom', location: 'south' });
  await jobs.stop();
  await own.remove(`${LOCATION.path}/south`);
  jobs = startJobs(context);
  for (const desk of desks) await own.replace(`${desk}/2`, { uid: 'tom', location: 'south' }); // on its way when that happened
  await jobs.stop();
  expect([placeOf('tom'), own.read('feedback/1')]).toEqual(['north', { id: '1', uid: 'tom', location: 'north' }]);
  for (const desk of desks) expect(own.readList(desk)).toMatchObject([{ location: 'north' }, { location: 'north' }]);
});

it('moves what a deleted location leaves while others are served, though some of it is archived meanwhile, or takes no more', async () => {
  const context = business();
  const { own } = context;
  for (const location of ['north', 'south']) await own.replace(`${LOCATION.path}/${location}`, LOCATION.blank());
  await own.replace('users/ben', blankUser('ben', 'ben@example.com', time));
  for (let number = 100; number < 200; number++) await own.replace(`orders/${number}`, { location: 'south' });
  await own.replace('feedback/1', { location: 'south' });
  const jobs = startJobs(context);
  await jobs.settled();
  await own.update('users/anna', { activeLocation: 'north' });

  const changed: string[] = [];
  own.documents.watch(({ changes }) => {
    if (changes[0].path === 'orders/101') void own.remove('orders/199');
    changed.push(changes[0].path);
  });
  vi.spyOn(own, 'update').mockRejectedValueOnce(new Error('A document holds at most 1 MB.'));
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {});
  await own.remove(`${LOCATION.path}/south`);
  await own.add('users/ben/support', { uid: 'ben', messageType: 'text', messageContent: 'Hello', sentAt: time });
  await jobs.stop();
  expect(own.ids('orders', { where: [['location', '==', 'north']] })).toHaveLength(98);
  expect(logged).toHaveBeenCalledOnce();
  expect(own.read('feedback/1')).toMatchObject({ location: 'north' });
  expect(changed.indexOf('osSupportRequests/ben')).toBeLessThan(changed.indexOf('orders/198'));
});

it('asks a card provider that was silent for minutes once more, not once for each of them', async () => {
  const context = business();
  let answer = () => {};
  const asked = vi.spyOn(context.payments, 'passTime').mockReturnValueOnce(new Promise((done) => (answer = done)));
  const jobs = startJobs(context);
  void jobs.tick();
  await vi.waitFor(() => expect(asked).toHaveBeenCalled());
  for (let minute = 0; minute < 5; minute++) void jobs.tick();
  answer();
  await jobs.stop();
  expect(asked).toHaveBeenCalledTimes(2);
});
