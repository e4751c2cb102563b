import { BOOKABLE, type Bookable, type BookableItem, NEW_ITEMS } from '../records/bookable';
import type { Booking } from '../records/booking';
import { blankDiscountCode } from '../records/discount-code';
import { DEFAULT_PHOTO } from '../records/user';
import {
  appointment,
  blankForm,
  type BookingForm,
  changedForm,
  counterSale,
  isComplete,
  newBookings,
  offersOf,
  paidByCard,
  stampsEarned,
  thanksRoute,
  waysToBook,
} from './booking';
import { linesOff, linesTotal, priceLines } from './booking-price';

const now = new Date('2026-06-16T10:00:00Z');
const hours = (count: number) => new Date(+now + count * 3600_000);
const ann = { uid: 'ann', firstName: 'ann' };
const place = { id: 'north', openingHoursTz: 'Australia/Melbourne' };
const bookable = (more: Partial<Bookable> = {}): Bookable => ({
  ...BOOKABLE.blank(),
  id: 'yoga',
  name: 'Yoga',
  type: 'recurring',
  ...more,
});
const lesson = (id: string, price: number, more: Partial<BookableItem> = {}): BookableItem => ({
  ...NEW_ITEMS.recurring(id),
  price,
  startTime: hours(24),
  endTime: hours(25),
  ...more,
});
const form = (subject: Bookable, items: BookableItem[], more: Partial<BookingForm> = {}): BookingForm => ({
  ...blankForm(subject),
  lines: priceLines(items, more.attendees ?? 1, null),
  ...more,
});
const made = (given: BookingForm) => newBookings(given, ann, { onStatusBookingNotification: ['confirmed'] }, place, now);

it('makes one booking of each class, with copies that later changes do not reach', () => {
  const subject = bookable({ autoRedeem: true });
  const [first, second] = made(form(subject, [lesson('a', 10), lesson('b', 12)], { claim: { program: 'club', percentage: 50, cost: 6 } }));
  subject.name = 'Changed';
  expect(first).toMatchObject({
    uid: 'ann',
    bookable: { name: 'Yoga', rewardCost: null },
    bookableItemId: 'a',
    startTime: hours(24),
    redeemed: true,
  });
  expect(second).toMatchObject({
    bookableItemId: 'b',
    bookableItem: { price: 12 },
    location: 'north',
    notifyOn: ['confirmed'],
    rewardProgramActive: false,
  });
  expect([thanksRoute([first, second]), thanksRoute([first])]).toEqual([
    '/thanks?mode=bookable&id=yoga',
    '/thanks?mode=bookable&id=yoga&status=confirmed',
  ]);
});

it('prices a form anew with every change, by its code or by the claim that is made', () => {
  const claim = { program: 'club', percentage: 50, cost: 6 };
  const begun = changedForm(form(bookable(), [lesson('a', 20)]), { claim });
  const offs = [{ attendees: 2 }, { claimed: true }, { code: { ...blankDiscountCode(), percentage: 10 } }].map((change) => {
    const { lines, attendees } = changedForm(begun, change);
    return [linesTotal(lines, attendees), linesOff(lines)];
  });
  expect(offs).toEqual([
    [40, 0],
    [10, 10],
    [18, 2],
  ]);
});

it('sells at the counter to a customer or a guest, never to who enters it', () => {
  const [booking] = made(form(bookable(), [lesson('a', 10)], { paymentMethod: 'cash' }));
  const guest = { uid: null, firstName: null, phone: null, photo: DEFAULT_PHOTO, mode: 'pos' };
  expect(counterSale(booking, null, null, now)).toMatchObject({
    ...guest,
    paid: false,
    paidAt: null,
    paymentMethod: null,
    paymentAmount: 10,
  });
  const sold = counterSale(booking, { uid: 'bo', firstName: 'bo' }, 'eftpos', now);
  expect(sold).toMatchObject({ uid: 'bo', firstName: 'bo', photo: null, paid: true, paidAt: now, paymentMethod: 'eftpos' });
});

it('ends an appointment with its first part, and keeps what it costs for all', () => {
  const subject = bookable({ type: 'ongoing', ongoingOptions: { ...BOOKABLE.blank().ongoingOptions, baseIntervalMins: '15' } });
  const massage = { ...NEW_ITEMS.ongoing('m'), price: 15, bookingLength: 3, splitBookingGap: 1, splitBookingLength: 2 };
  const claim = { program: 'club', percentage: 50, cost: 6 };
  const [booking] = made(
    form(subject, [massage], { attendees: 2, time: appointment(subject, massage, now), claim, paymentMethod: 'cash' }),
  );
  expect(booking).toMatchObject({ endTime: hours(0.75), itemSinglePrice: 15, bookableItem: { price: 30 }, bookable: { rewardCost: 6 } });
  expect(booking).toMatchObject({ paid: true, paidAt: now, paymentMethod: 'cash', paymentAmount: 30, claimableRewardProgram: 'club' });
});

it('begins with the time that was chosen before, until another one is', () => {
  const subject = bookable({ type: 'ongoing' });
  const massage = { ...NEW_ITEMS.ongoing('m'), bookingLength: 1 };
  const chosen = { ...massage, ...appointment(subject, massage, now) };
  const other = appointment(subject, massage, hours(5));
  expect(isComplete(form(subject, [chosen]))).toBe(true);
  const [[first], [changed]] = [made(form(subject, [chosen])), made(form(subject, [chosen], { time: other }))];
  expect(first).toMatchObject({ startTime: now, endTime: hours(1) });
  expect(changed).toMatchObject({ ...other, bookableItem: other });
});

it('shares one card payment among the classes it was for', () => {
  const paid = { charge: { id: 'ch_1', amount: 10_000 }, price: 100, inappFeesApplied: 1, tip: 2 };
  const shares = [0, 1, 2].map((place) => paidByCard(paid, now, [24, 24, 24], place));
  expect(shares).toMatchObject([33.33, 33.33, 33.34].map((paymentAmount) => ({ paymentAmount, tipIncluded: null, chargeId: 'ch_1' })));
  expect([0, 1, 2].map((place) => paidByCard(paid, now, [5, 0, 20], place).paymentAmount)).toEqual([20, 0, 80]);
  const large = { ...paid, charge: { id: 'ch_1', amount: 8_050_560 } };
  expect([0, 1].map((place) => paidByCard(large, now, [72_623.5, 7882.1], place).paymentAmount)).toEqual([72_623.5, 7882.1]);
  expect(paidByCard(paid, now)).toMatchObject({ paymentAmount: 100, tipIncluded: 2, inappFeesApplied: 1, paymentMethod: 'stripe' });
});

const counted = { showBookingNumber: true };
it.each<[string, Partial<Bookable>, Partial<BookingForm>, boolean]>([
  ['a class', {}, {}, true],
  ['an event', { type: 'event' }, {}, true],
  ['an appointment without a time', { type: 'ongoing' }, {}, false],
  ['an appointment', { type: 'ongoing' }, { time: { startTime: now, endTime: now } }, true],
  ['nobody', counted, { attendees: 0 }, false],
  ['too many', counted, { attendees: 11 }, false],
  ['many, without a limit', { ...counted, reservationMaxNumber: null }, { attendees: 11 }, true],
])('can send %s: %s', (_name, more, given, complete) => {
  const item = more.type === 'ongoing' ? NEW_ITEMS.ongoing('a') : lesson('a', 10);
  expect(isComplete(form(bookable(more), [item], given))).toBe(complete);
});

it.each([
  ['required', 10, null, { send: false, pay: true }],
  ['required', 0, null, { send: true, pay: false }],
  ['required', 10, 'cash', { send: false, pay: false }],
  ['optional', 10, null, { send: true, pay: true }],
  ['unavailable', 10, null, { send: true, pay: false }],
] as const)('with payment %s and a price of %d, paid by %s', (inappPayment, price, method, ways) => {
  expect(waysToBook({ inappPayment }, price, method, true)).toEqual(ways);
});

it('counts stamps for the classes that earn some, and always for a single one', () => {
  const subject = bookable({ rewardStamps: 2 });
  const items = [lesson('a', 1), lesson('b', 1, { rewardEarner: false }), lesson('c', 1)];
  expect([made(form(subject, items)), made(form(subject, [items[1]]))].map(stampsEarned)).toEqual([4, 2]);
});

it('offers only what the booking itself allows', () => {
  const terms = bookable({ allowUserRedeem: true, allowUserMarkPaid: true, onBookRoute: '/forms/welcome' });
  const offered = (more: Partial<Booking>) =>
    Object.entries(offersOf({ ...made(form(terms, [lesson('a', 10)]))[0], ...more }, now)).flatMap(([name, on]) => (on ? name : []));
  expect(offered({})).toEqual(['redeem', 'pay', 'markPaid', 'bookingLink']);
  expect(offered({ status: 'request', paid: true, redeemed: true, endTime: now })).toEqual(['waitlist']);
  expect(offered({ status: 'cancelled', staffAddedUrl: '/x' })).toEqual(['staffLink', 'bookingLink']);
});
