import { BOOKABLE, type Bookable, type BookableItem, NEW_ITEMS } from '../records/bookable';
import type { BookingTime } from '../records/booking-time';
import { comingClasses, isOff, placesLeft, statusFor, withAttendees } from './places';

const now = new Date('2026-06-16T10:00:00Z');
const minutes = (count: number) => new Date(+now + count * 60_000);
const bookable = (type: Bookable['type'], more: Partial<Bookable> = {}): Bookable => ({ ...BOOKABLE.blank(), type, ...more });
const item = (more: Partial<BookableItem>): BookableItem => ({ ...NEW_ITEMS.recurring('yoga'), ...more });

it('counts the attendees of confirmed bookings, also where a form stored them as text', () => {
  const booking = (id: string | null, number: unknown, status = 'confirmed') =>
    ({ bookableItem: id && { id }, number, status }) as BookingTime;
  const bookings = [
    booking('yoga', 2),
    booking('yoga', '3'),
    booking('yoga', 1, 'request'),
    booking('spin', 4),
    booking(null, 1),
    booking('yoga', null),
  ];
  const [yoga, rest] = withAttendees([item({ capacity: 10, number: 7 }), item({ id: 'rest', number: 7 })], bookings);
  expect([yoga.number, placesLeft(yoga), rest.number, placesLeft(rest)]).toEqual([5, 5, 0, null]);
});

it.each<[string, Partial<Bookable>, number, boolean]>([
  ['just begun', {}, 0, false],
  ['begun ten minutes ago, open for 15', { allowBookingXMinsAfter: 15 }, -10, true],
  ['in half an hour, closed an hour before', { prohibitBookingXMinsPrior: 60 }, 30, false],
  [
    'in half an hour, closed an hour before but open until after the start',
    { prohibitBookingXMinsPrior: 60, allowBookingXMinsAfter: 1 },
    30,
    true,
  ],
])('a class %s', (_name, limits, start, listed) => {
  const classes = [item({ startTime: minutes(start) })];
  expect(comingClasses(bookable('recurring', limits), classes, now)).toHaveLength(listed ? 1 : 0);
});

it.each<[string, Bookable['type'], Partial<BookableItem>, boolean, boolean, string]>([
  ['a class with places', 'recurring', { capacity: 10, number: 9 }, false, false, 'confirmed'],
  ['a class that is taken up', 'recurring', { capacity: 10, number: 10 }, true, false, 'request'],
  ['a class without a limit', 'recurring', {}, false, false, 'request'],
  ['a class that staff have switched off', 'recurring', { full: true }, true, true, 'request'],
  ['a ticket', 'event', { capacity: 10, number: 9 }, true, false, 'confirmed'],
  ['a ticket that is sold out', 'event', { capacity: 10, number: 10 }, true, true, 'confirmed'],
  ['an appointment', 'ongoing', {}, false, false, 'request'],
])('%s', (_name, type, more, autoConfirm, off, status) => {
  const subject = bookable(type, { autoConfirm });
  expect([isOff(subject, item(more), now), statusFor(subject, item(more))]).toEqual([off, status]);
});

it('ends the sale of tickets after the start of their event', () => {
  const event = (startTime: Date) => bookable('event', { eventOptions: { ...BOOKABLE.blank().eventOptions, startTime } });
  expect([event(now), event(minutes(-1))].map((each) => isOff(each, item({}), now))).toEqual([false, true]);
});
