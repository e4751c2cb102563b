import { setImmediate } from 'node:timers/promises';
import { isDeepStrictEqual } from 'node:util';
import { BOOKABLE, type Bookable, itemsOf, readBookable } from '../../src/records/bookable';
import { type Booking, bookingCopies, BOOKINGS } from '../../src/records/booking';
import { BOOKING_TIMES, type BookingTime } from '../../src/records/booking-time';
import { LOCATION, type LocationRecord } from '../../src/records/location';
import type { Query } from '../../src/records/stored';
import { isBooking, shownTime, timesOf } from '../../src/rules/booking';
import { bookingNews, bookingReminders } from '../../src/rules/booking-messages';
import { near } from '../../src/rules/class-dates';
import type { RecordBatch, Records } from '../context';
import { settleDue } from './due';
import type { Job } from './job';
import { isDone, mark, marksOf } from './marks';
import { addNotice } from './notify';

/** As it is by now; null once staff have deleted it. */
export function bookableAt(own: Records, id: string | null | undefined): Bookable | null {
  const stored = own.read<Bookable>(`${BOOKABLE.path}/${id}`);
  return stored && readBookable(stored);
}

/** What customers see of a booking, without reading each other's. The time of what is no longer offered stays taken. */
export function timeShown(own: Records, booking: Booking, before: BookingTime | null): BookingTime | null {
  const bookable = bookableAt(own, booking.bookableId);
  return (bookable && shownTime(booking, bookable, before)) ?? (before && { ...before, status: booking.status });
}

export const showBookingTimes: Job = {
  follows: [`${BOOKINGS}/{id}`, `${BOOKING_TIMES}/{id}`],
  async settle({ id }, { own }) {
    const path = `${BOOKING_TIMES}/${id}`;
    const booking = own.read<Booking>(`${BOOKINGS}/${id}`);
    const shown = own.read<BookingTime>(path);
    const due = booking && timeShown(own, booking, shown);
    if (!isDeepStrictEqual(shown, due)) await (due ? own.replace(path, due) : own.remove(path));
  },
};

/** Staff have moved a class or an event: whoever has booked it, also on a page that he had opened before, is to come when it takes place. */
export const moveBookings: Job = {
  follows: [`${BOOKABLE.path}/{bookableId}`, `${BOOKINGS}/{id}`],
  async settle({ id, bookableId }, { own, clock }, path) {
    const booked = id ? own.read<Booking>(path) : null;
    const bookable = bookableAt(own, bookableId ?? booked?.bookableId);
    if (!bookable || bookable.type === 'ongoing') return;
    const where: Query['where'] = [
      ['bookableId', '==', bookableId],
      ['startTime', '>', clock.now()],
    ];
    for (const bookingId of booked ? [booked.id] : own.ids(BOOKINGS, { where })) {
      await setImmediate(); // customers may have made theirs so large that others have to be answered in between
      const booking = own.read<Booking>(`${BOOKINGS}/${bookingId}`);
      if (!booking) continue;
      const begins = booking.startTime;
      const item = itemsOf(bookable).find((one) => one.id === booking.bookableItemId);
      const { startTime, endTime } = item ? timesOf(bookable, item) : booking;
      const isSame = near(startTime, begins) && near(endTime, booking.endTime);
      if (isSame || !startTime || !begins || booking.status === 'cancelled') continue;
      if (begins < clock.now() || startTime < clock.now()) continue; // a mistyped date: from the past no booking would come back with its class
      const copies = bookingCopies(booking).filter((copy) => own.documents.get(copy));
      const times = near(startTime, begins) ? { endTime } : { startTime, endTime }; // other seconds are no new time to tell of
      const move = own.batch((batch) => {
        mark(batch, `${BOOKINGS}/${booking.id}`, { begins });
        copies.forEach((copy) => batch.update(copy, times));
      });
      // A customer may have filled his booking until it takes no more. The others do not stay behind with it.
      await move.catch((error: unknown) => console.error(`The booking ${booking.id} could not be moved:`, error));
    }
  },
};

/**
 * Whether staff have deleted the class, or its whole bookable before it took place: what they delete later they only clear away. An appointment is
 * kept though it is no longer offered.
 */
export function isCalledOff(own: Records, { bookableId, bookableItemId, bookable: { type }, startTime }: Booking, now: Date): boolean {
  const bookable = bookableAt(own, bookableId);
  if (!bookable) return (type === 'recurring' || type === 'event') && startTime !== null && startTime > now;
  return type === 'recurring' && !itemsOf(bookable).some(({ id }) => id === bookableItemId);
}

/** What happens to a booking, and its reminders, as its customer wants to be told. */
export const tellCustomers: Job = {
  follows: [`${BOOKINGS}/{id}`],
  async settle({ id }, context) {
    const { own, clock } = context;
    const record = `${BOOKINGS}/${id}`;
    const booking = own.read<Booking>(record);
    if (!booking?.uid || !isBooking(booking)) return null;
    const { uid, bookable, bookableName, startTime, status } = booking;
    const now = clock.now();
    // The clocks of the place, which may have got another time zone since he booked. Once it has closed, the booking names another one.
    const locationTimezone =
      own.read<LocationRecord>(`${LOCATION.path}/${bookable.availableAt}`)?.openingHoursTz || booking.locationTimezone;
    const told = { ...booking, locationTimezone };
    const news = bookingNews(told, now);
    const tell = (body: string) => (batch: RecordBatch) =>
      addNotice(batch, context, uid, { title: bookableName ?? 'Booking', body, route: '/bookings' });

    const known = marksOf(own, record)?.begins;
    if (startTime && +startTime !== +(known ?? 0)) {
      // Staff have moved it: what he was told of it names another time.
      const again = known && startTime > now && isDone(own, record, status) ? news.find(({ key }) => key === status) : null;
      await own.batch((batch) => {
        mark(batch, record, { begins: startTime });
        if (again) tell(`Your booking has a new time. ${again.body}`)(batch);
      });
    }
    const isOff = isCalledOff(own, booking, now);
    const due = [
      ...news.map(({ body, ...when }) => ({ ...when, work: tell(body) })),
      // Nobody is reminded while staff have taken the class out. They may put it back before the next reminder.
      ...bookingReminders(told).map(({ body, ...when }) => ({ ...when, work: isOff ? () => {} : tell(body) })),
    ];
    return settleDue(own, record, due, now);
  },
};
