import { BOOKABLE, type Bookable, type BookableItem, itemsOf, readBookable } from '../../src/records/bookable';
import { type Booking, bookingCopies, BOOKINGS_ARCHIVE } from '../../src/records/booking';
import { BOOKING_PLACEHOLDERS } from '../../src/records/booking-placeholder';
import { LOCATION, type LocationRecord } from '../../src/records/location';
import { userPath, type UserRecord } from '../../src/records/user';
import { appointment, blankForm, newBookings, paidInStore } from '../../src/rules/booking';
import { priceLines } from '../../src/rules/booking-price';
import { DAY, HOUR } from '../../src/rules/duration';
import type { Buyer } from '../../src/rules/purchase';
import { addDays, atTimeOfDay, inZone, startOfDay } from '../../src/rules/time';
import { ZONE } from './bookables';
import { drawRegulars } from './regulars';
import type { Seed } from './seed';

/** How those pay who have been there; every fourth still owes it. */
const METHODS = ['eftpos', 'cash', 'eftpos', null] as const;

/** When the trainer is in, by the weekday. */
const HOURS = [7, 8, 9, 10, 11, 14, 15, 16, 17, 18];
const hoursOn = (weekday: number) => (weekday === 0 ? [] : weekday === 6 ? HOURS.slice(1, 5) : HOURS);

/**
 * The bookings of the studios come about as in the app, by the same rules. This week is full, the next one has gaps, and after that only few
 * have booked yet. What is over has been archived, but for the last day.
 */
export const seedBookings: Seed = async ({ own, accounts, clock }, files) => {
  const read = <T extends { id: string | null }>(path: string) => own.read<T>(path) as T;
  const now = clock.now();
  const mia = read<UserRecord>(userPath('demo-customer'));
  const regulars = (await drawRegulars(files)).map((one): Buyer => ({ ...one, uid: accounts.find(one.email ?? '')?.uid ?? null }));
  const bookables = Object.fromEntries(own.readList<Bookable>(BOOKABLE.path).map((stored) => [stored.id, readBookable(stored)]));

  const bookings: (Booking & { id: string })[] = [];
  /** Whose turn it is among those who have nothing else at this time. */
  const somebody = (start: Date, end: Date): Buyer => {
    const busy = bookings.filter(({ startTime, endTime }) => startTime && endTime && startTime < end && endTime > start);
    const free = regulars.filter(({ email }) => !busy.some((booking) => booking.email === email));
    return free[(bookings.length * 5) % free.length];
  };

  /** Without a customer somebody books. Appointments have a time of their own. */
  function book(bookableId: string, item: BookableItem, at: Date | null, changes: Partial<Booking> = {}, customer?: Buyer): void {
    const bookable = bookables[bookableId];
    const time = at && appointment(bookable, item, at);
    const { startTime, endTime } = time ?? (bookable.type === 'event' ? bookable.eventOptions : item);
    if (!startTime || !endTime) return;
    const who = customer ?? somebody(startTime, endTime);
    const number = bookings.length;
    const sentAt = new Date(Math.min(+startTime - 3 * DAY, +now) - (number % 9) * 5 * HOUR);
    const form = { ...blankForm(bookable), lines: priceLines([item], 1, null), time };
    const location = read<LocationRecord>(`${LOCATION.path}/${bookable.availableAt}`);
    // Nobody shall be told now of what has happened before.
    const [booking] = newBookings(form, who, { onStatusBookingNotification: [] }, location, sentAt);
    const method = item.price > 0 && startTime < now ? METHODS[number % METHODS.length] : null;
    bookings.push({
      ...booking,
      mode: who.uid ? 'user' : 'pos',
      status: 'confirmed',
      redeemed: startTime < now,
      ...(method && paidInStore(booking, method, startTime)),
      ...changes,
      id: `demo-${String(number).padStart(3, '0')}`,
    });
  }

  const today = startOfDay(now, ZONE);
  const on = (day: number, hour: number) => atTimeOfDay(addDays(today, day, ZONE), `${hour}:0`, ZONE);
  const sunday = (7 - inZone(now, ZONE).day()) % 7;
  const paid = (price: number): Partial<Booking> => ({ paid: true, paidAt: now, paymentMethod: 'eftpos', paymentAmount: price });
  const [, hour, half] = itemsOf(bookables['training']);
  const [, whole, contrast] = itemsOf(bookables['massage']);

  // What the demo's customer finds in her own list.
  const wednesday = sunday + 3;
  book('training', hour, on(wednesday, 17), { note: 'My left knee still complains on stairs.' }, mia);
  book('training', half, on(wednesday - 14, 17), paid(half.price), mia);
  book('massage', whole, on(wednesday + 2, 15), { status: 'request' }, mia);
  const refunded = { ...paid(whole.price), status: 'cancelled', cancelledBy: 'staff', refundedAmount: whole.price } as const;
  book('massage', whole, on(wednesday - 7, 15), { ...refunded, redeemed: false }, mia);

  /** Whether the trainer's hour is taken, by its place in the day. */
  const isTaken = (day: number, weekday: number, place: number) => {
    if (day < 0) return (place - day) % 4 === 0;
    if (day <= sunday) return true;
    if (day <= sunday + 7) return weekday === 2 || weekday === 4 || place % 4 === 1;
    return weekday === 1 && place < 2;
  };
  for (let day = -42; day <= sunday + 14; day++) {
    const weekday = inZone(on(day, 12), ZONE).day();
    hoursOn(weekday).forEach((each, place) => {
      if (isTaken(day, weekday, place) && !(day === wednesday && each === 17)) book('training', hour, on(day, each));
    });
    if (weekday % 2) book('massage', weekday === 5 ? contrast : whole, on(day, 10), day > sunday + 7 ? { status: 'request' } : {});
  }

  /** How many come to each class from the next one on; the ones before were well attended. */
  function fill(bookableId: string, coming: number[], before: number): BookableItem[] {
    const classes = itemsOf(bookables[bookableId]);
    const next = classes.findIndex(({ startTime }) => startTime && startTime > now);
    classes.forEach((item, place) => {
      const attendees = place < next ? before - (place % 3) : (coming[place - next] ?? 0);
      for (let count = 0; count < attendees; count++) book(bookableId, item, null);
    });
    return classes.slice(next);
  }
  const [full, open, later] = fill('reformer', [10, 6, 10, 4, 2, 1], 10);
  for (const customer of [undefined, mia, undefined]) book('reformer', full, null, { status: 'request' }, customer);
  book('reformer', open, null, paid(open.price), mia);
  book('reformer', later, null, { status: 'cancelled', cancelledBy: 'user' }, mia);
  const [run] = fill('run', [5, 2], 6);
  book('run', run, null, { number: 2 }, mia);
  fill('express', [12, 7, 4, 3], 9);

  const [standard, student, watch] = itemsOf(bookables['workshop']);
  book('workshop', standard, null, paid(standard.price), mia);
  for (const [item, tickets] of [
    [standard, 11],
    [student, 4],
    [watch, 2],
  ] as const)
    for (let count = 0; count < tickets; count++) book('workshop', item, null, count % 2 ? paid(item.price) : {});

  const errand = on(wednesday + 1, 8);
  await own.batch((batch) => {
    for (const booking of bookings) {
      const [desk, ...copies] = bookingCopies(booking);
      const archived = booking.startTime && +booking.startTime < +now - DAY;
      for (const path of [archived ? `${BOOKINGS_ARCHIVE}/${booking.id}` : desk, ...copies]) batch.replace(path, booking);
    }
    const away = { start: errand, end: new Date(+errand + 2 * HOUR), bookable: 'massage' };
    batch.replace(`${BOOKING_PLACEHOLDERS}/demo-errand`, away);
  });
};
