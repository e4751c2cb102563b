import { TestBed } from '@angular/core/testing';

import { BOOKABLE, type Bookable, NEW_ITEMS } from '../../../records/bookable';
import { type Booking, bookingCopies, BOOKINGS, BOOKINGS_ARCHIVE } from '../../../records/booking';
import { CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { LOCATION } from '../../../records/location';
import { blankStaffDisplay, type StaffDisplayRecord } from '../../../records/staff-display';
import { blankUser } from '../../../records/user';
import { blankForm, newBookings } from '../../../rules/booking';
import { priceLines } from '../../../rules/booking-price';
import { HOUR } from '../../../rules/duration';
import { OWN_SOURCE } from '../../services/database/database.service';
import { type Options, settled, showPage } from '../../testing';
import { BookingsStaffPageModule } from './bookings-staff.module';
import { BookingsStaffPage } from './bookings-staff.page';

const bookable = (id: string, type: Bookable['type'], more: Partial<Bookable> = {}): Bookable => ({
  ...BOOKABLE.blank(),
  id,
  name: id,
  type,
  availableAt: 'north',
  ...more,
});
const yoga = bookable('yoga', 'recurring');
const massage = bookable('massage', 'ongoing', { reqCardOnAccountForSend: true });

const booking = (id: string, hours = 1, more: Partial<Booking> = {}, of = yoga) => {
  const form = { ...blankForm(of), lines: priceLines([{ ...NEW_ITEMS.event('item'), name: 'evening', price: 20 }], 1, null) };
  const customer = { ...blankUser('bo', 'bo@quellon.test', new Date(0)), firstName: 'bo' };
  const [made] = newBookings(form, customer, CHECKOUT_SETTINGS.blank(), { ...LOCATION.blank(), id: 'north' }, new Date());
  const record = { ...made, id, status: 'request', startTime: new Date(Date.now() + hours * HOUR), ...more } as const;
  return Object.fromEntries(bookingCopies(record).map((path) => [path, record]));
};

const open = async (bookings: object, options: Options = {}, bookables = [yoga, massage]) => {
  const stored = {
    'users/anna': { activeLocation: 'north' },
    'staffDisplay/north': blankStaffDisplay(),
    [CHECKOUT_SETTINGS.path]: { ...CHECKOUT_SETTINGS.blank(), instorePaymentMethods: ['cash'] },
    ...Object.fromEntries(bookables.map((record) => [`${BOOKABLE.path}/${record.id}`, record])),
    ...bookings,
  };
  const scene = await showPage(BookingsStaffPageModule, BookingsStaffPage, {}, stored, { roles: ['staff'], ...options });
  const copies = (id: string) => [`${BOOKINGS}/${id}`, `users/bo/bookings/${id}`].map((path) => scene.database.read<Booking>(path));
  const listed = (id: string) => scene.page.desk.records?.find((record) => record.id === id) as Booking;
  const ids = () => scene.page.shown.map(({ id }) => id).join('');
  return { ...scene, copies, listed, ids };
};

test('lists what comes first, narrowed by bookable, status and what has passed; counts only the whole list', async () => {
  const others = { ...booking('c', 3, { status: 'confirmed' }, massage), ...booking('d', 2, { location: 'south' }) };
  const { page, ids, database, world } = await open({ ...booking('b', 2), ...booking('a', -1), ...others });
  const counted = () => database.read<StaffDisplayRecord>('staffDisplay/north');
  expect([ids(), counted()?.bookingRequest, counted()?.bookingConfirmed]).toEqual(['abc', 2, 1]);
  await page.filterBookablePress(yoga);
  page.hidePast = true;
  await settled();
  expect(ids()).toBe('b');
  page.desk.filterByStatus('confirmed');
  await settled();
  expect([ids(), counted()?.bookingRequest]).toEqual(['', 2]);
  page.desk.filterByStatus('confirmed');
  await settled();
  await page.filterBookablePress(yoga);
  await page.filterBookablePress(massage);
  await page.filterBookablePress(massage);
  expect(world.opened.map((modal) => [modal.page, (modal.inputs['bookings'] as object[] | undefined)?.length])).toEqual([
    ['BookingsEventSummaryPage', 2],
    ['BookingsCalendarPage', undefined],
  ]);
});

test('the desk leaves presses out when others move its rows, not when whoever presses has done it', async () => {
  const requests = { ...booking('a'), ...booking('b', 2), ...booking('c', 3), ...booking('d', 4) };
  const { page, database, listed, ids } = await open({ ...booking('first', 0.5, { status: 'confirmed' }), ...requests });
  page.desk.filterByStatus('request');
  await settled();
  await page.confirmBooking(listed('a'));
  await page.desk.archiveOne(listed('b'));
  await settled();
  expect([ids(), page.desk.shifting]).toEqual(['cd', 0]);
  await database.update(`${BOOKINGS}/c`, { status: 'cancelled' });
  await settled();
  expect([ids(), page.desk.shifting]).toEqual(['d', 1]);
});

test('whatever nobody has archived, what is to come stands on the desk, behind the latest of what has passed', async () => {
  const past = Array.from({ length: 501 }, (_, hours) => booking(`past ${hours}`, -1 - hours));
  const { page, fixture, text } = await open(Object.assign({}, ...past, booking('soon', 1), booking('later', 2)) as object);
  expect(page.shown.map(({ id }) => id).slice(-3)).toEqual(['past 0', 'soon', 'later']);
  expect([page.shown[0].id, page.desk.earlier.mayHaveMore, page.desk.mayHaveMore]).toEqual(['past 499', true, false]);
  const offersMore = () => {
    fixture.detectChanges();
    return text().includes('Show More');
  };
  expect([offersMore(), (page.hidePast = true), offersMore()]).toEqual([true, true, false]);

  vi.spyOn(TestBed.inject(OWN_SOURCE), 'watchList').mockReturnValue(() => {}); // a slow connection
  const visit = TestBed.createComponent(BookingsStaffPage);
  (visit.nativeElement as HTMLElement).dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await settled();
  expect(visit.componentInstance.desk.records).toBeNull(); // rows that stand there sooner would move under a finger
});

test('a desk that stays open for a day lists what comes after it', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'Date'], now: new Date() });
  const today = Array.from({ length: 500 }, (_, index) => booking(`today ${index}`, (index + 1) / 100));
  const { page } = await open(Object.assign({}, ...today, booking('tomorrow', 30)) as object);
  const last = () => page.shown.at(-1)?.id;
  const before = last();
  vi.advanceTimersByTime(24 * HOUR);
  await settled();
  vi.useRealTimers();
  expect([before, last()]).toEqual(['today 499', 'tomorrow']);
});

test("a location's only bookable opens at the first tap", async () => {
  const { page, world } = await open(booking('a'), {}, [yoga, bookable('spin', 'recurring', { availableAt: 'south' })]);
  await page.filterBookablePress(yoga);
  expect(world.opened).toHaveLength(1);
});

test.each<[what: string, forged: object]>([
  ['neither bookable nor item', { bookable: null, bookableItem: 'x' }],
  ['a start that is no time', { startTime: 'soon' }],
  ['texts that are none', { firstName: {}, bookableName: [7], bookableItem: { name: {}, price: 'a lot' }, photo: 5, staffAddedUrl: {} }],
])('nonsense in one booking leaves the others on the desk: %s', async (_, forged) => {
  const { text } = await open({ ...booking('a', 1, forged), ...booking('b', 2) });
  expect(text()).toMatch(/Bo.*yoga\s: evening/);
});

test('two receptionists and one request: what one has cancelled, the other does not confirm', async () => {
  const { page, copies, listed, said } = await open({ ...booking('a'), ...booking('b') });
  const [a, b] = [listed('a'), listed('b')];
  await page.confirmBooking(a);
  await page.cancelBooking(b);
  await page.confirmBooking(b);
  expect(copies('a')).toMatchObject([{ status: 'confirmed' }, { status: 'confirmed' }]);
  expect(copies('b')).toMatchObject([{ status: 'cancelled', cancelledBy: 'staff' }, { status: 'cancelled' }]);
  expect(said).toEqual(['An error occurred. Please try again.']);
});

test('a request is not confirmed whose customer cancels it before that arrives', async () => {
  const { page, copies, listed, database } = await open(booking('a'));
  const shown = listed('a');
  const read = database.read.bind(database);
  vi.spyOn(database, 'read').mockImplementation((path) => {
    const found = read<Booking>(path);
    if (found?.status === 'request') void database.update(path, { status: 'cancelled' });
    return found as never;
  });
  await page.confirmBooking(shown);
  expect(copies('a')).toMatchObject([{ status: 'cancelled' }, { status: 'cancelled' }]);
});

test('nobody pays for what he has cancelled while staff were about to take his money', async () => {
  const { page, copies, listed, database, said } = await open(booking('a'), { answers: { 'Payment Methods': 'cash' } });
  const shown = listed('a');
  for (const path of [`${BOOKINGS}/a`, 'users/bo/bookings/a']) await database.update(path, { status: 'cancelled' });
  await page.selectPaymentMethod(shown);
  expect(copies('a')).toMatchObject([{ paid: false }, { paid: false }]);
  expect(said.at(-1)).toContain('Somebody else has changed this');
});

test('an appointment gets another free time, a class does not', async () => {
  const date = new Date(Date.now() + 48 * HOUR);
  const answers = { BookingsCalendarPage: { role: 'save', data: { date } } };
  const { page, copies, listed, world } = await open({ ...booking('a', 1, {}, massage), ...booking('b') }, { answers });
  expect([page.canMove(listed('a')), page.canMove(listed('b'))]).toEqual([true, false]);
  await page.moveBooking(listed('a'));
  expect(world.opened[0].inputs).toMatchObject({ moved: 'a', selecting: true });
  expect(copies('a').map((copy) => copy?.startTime)).toEqual([date, date]);
});

test.each([
  ['in cash', 'yoga', 'cash', { paymentMethod: 'cash', paymentAmount: 20 }],
  [
    'by the card that the customer had to save',
    'massage',
    'stripe',
    { paymentMethod: 'stripe', paymentAmount: 21, chargeId: 'ch_1', inappFeesApplied: 1 },
  ],
])('takes a payment %s', async (_, what, method, paid) => {
  const card = { role: 'successful', data: { price: 21, inappFeesApplied: 1, tip: 0, charge: { id: 'ch_1', amount: 2100 } } };
  const answers = { 'Payment Methods': method, BookingPaymentPage: card };
  const { page, copies, listed } = await open(booking('a', 1, {}, what === 'yoga' ? yoga : massage), { answers });
  await page.selectPaymentMethod(listed('a'));
  const expected = { ...paid, paid: true, paidAt: expect.any(Date) as Date };
  expect(copies('a')).toMatchObject([expected, expected]);
});

test('gives half of it back, also of classes that share a charge', async () => {
  const asked: object[] = [];
  const answers = { 'Refund Order': { action: 'Refund Inputted Value', typed: { refundAmount: '10' } } };
  const paid = { paid: true, paymentMethod: 'stripe', paymentAmount: 20, chargeId: 'ch_1' };
  const bookings = { ...booking('a', 1, paid), ...booking('b', 2, { ...paid, tipIncluded: null }) };
  const { page, copies, listed } = await open(bookings, { answers, cloud: { '/charges/refund': (body) => void asked.push(body) } });
  for (const id of ['a', 'b']) await page.promptRefundAmount(listed(id));
  expect(asked).toMatchObject(['a', 'b'].map((paidFor) => ({ refundAmount: 1000, refundedBefore: 0, paidFor })));
  expect(['a', 'b'].flatMap(copies).map((copy) => copy?.refundedAmount)).toEqual([10, 10, 10, 10]);
});

test('keeps what another desk has given back in the same moment', async () => {
  const answers = { 'Refund Order': { action: 'Refund Inputted Value', typed: { refundAmount: '7' } } };
  const paid = { paid: true, paymentMethod: 'stripe', paymentAmount: 20, chargeId: 'ch_1', tipIncluded: null };
  const note = () => Promise.all([BOOKINGS, 'users/bo/bookings'].map((path) => database.update(`${path}/a`, { refundedAmount: 12 })));
  const { page, copies, listed, database } = await open(booking('a', 1, paid), { answers, cloud: { '/charges/refund': note } });
  await page.promptRefundAmount(listed('a'));
  expect(copies('a').map((copy) => copy?.refundedAmount)).toEqual([12, 12]);
});

test('a link and a note reach the customer, and go when they are emptied; a guest has no copy', async () => {
  const answers = { 'Add Link': { link: '/pages/map' }, 'Add Note': { note: '' } };
  const { page, copies, listed } = await open({ ...booking('a', 1, { note: 'knee' }), ...booking('b', 1, { uid: null }) }, { answers });
  for (const id of ['a', 'b']) await page.addUrl(listed(id));
  await page.addNote(listed('a'));
  const written = { staffAddedUrl: '/pages/map', note: null };
  expect([copies('a'), copies('b')]).toMatchObject([
    [written, written],
    [written, null],
  ]);
});

test('a refused change is told and leaves everything as it was', async () => {
  const { page, copies, listed, said } = await open(booking('a'));
  vi.spyOn(TestBed.inject(OWN_SOURCE), 'commit').mockRejectedValue(new Error('Refused.'));
  await page.cancelBooking(listed('a'));
  expect([said, copies('a')[0]?.status]).toEqual([['An error occurred. Please try again.'], 'request']);
});

test.each([
  [['Past & Paid'], 'bcd'],
  [['Past', 'Cancelled'], 'c'],
  [['All: Danger'], ''],
  [[], 'abcd'],
])('archives %j, which leaves "%s" on the desk; customers keep theirs', async (ticked, left) => {
  const past = { ...booking('a', -2, { paid: true }), ...booking('b', -1) };
  const coming = { ...booking('c', 1, { paid: true }), ...booking('d', 2, { status: 'cancelled' }) };
  const { page, database, ids } = await open({ ...past, ...coming }, { answers: { 'Archive All': ticked } });
  await page.archiveAll();
  await settled();
  const stored = [BOOKINGS_ARCHIVE, 'users/bo/bookings'].map((path) => database.readList<Booking>(path).length);
  expect([ids(), ...stored]).toEqual([left, 4 - left.length, 4]);
});
