import { BOOKABLE, type Bookable, NEW_ITEMS } from '../records/bookable';
import type { Booking } from '../records/booking';
import { attendance, isRepeated } from './attendance';

const day = (date: number) => new Date(2026, 5, date);
const lesson = (id: string, date: number) => ({ ...NEW_ITEMS.recurring(id), name: id, startTime: day(date) });
const booking = (item: string, startTime: Date, uid: string | null = 'bo') =>
  ({ uid, startTime, bookableItem: { ...NEW_ITEMS.event(item), name: `${item} as booked` } }) as Booking;
const summary = (bookable: Partial<Bookable>, bookings: Booking[]) =>
  attendance({ ...BOOKABLE.blank(), ...bookable }, bookings).map(({ item, bookings }) => [item.name, bookings.length]);

it('lists every class by its start, also one that the bookable no longer has', () => {
  const recurringOptions = { eventMaxCapacity: null, bookableItems: [lesson('late', 9), lesson('early', 2)] };
  const bookings = [booking('gone', day(5)), booking('late', day(9)), booking('late', day(9))];
  expect(summary({ type: 'recurring', recurringOptions }, bookings)).toEqual([
    ['early', 0],
    ['gone as booked', 1],
    ['late', 2],
  ]);
});

it('lists a class at the time that it has by now, whoever cancelled before staff moved it', () => {
  const recurringOptions = { eventMaxCapacity: null, bookableItems: [lesson('yoga', 9)] };
  const bookings = [booking('yoga', day(2)), booking('yoga', day(9))];
  const [{ startTime }] = attendance({ ...BOOKABLE.blank(), type: 'recurring', recurringOptions }, bookings);
  expect(startTime).toEqual(day(9));
});

it('lists the tickets of an event that somebody has booked', () => {
  const eventOptions = { ...BOOKABLE.blank().eventOptions, bookableItems: ['standard', 'student'].map(NEW_ITEMS.event) };
  expect(summary({ type: 'event', eventOptions }, [booking('student', day(1))])).toEqual([['', 1]]);
});

it('finds who has booked twice, but not among guests', () => {
  const bookings = ['bo', 'bo', 'ann', null, null].map((uid) => booking('yoga', day(1), uid));
  expect(bookings.map((one) => isRepeated(one, bookings))).toEqual([true, true, false, false, false]);
});
