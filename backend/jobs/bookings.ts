import { isDeepStrictEqual } from 'node:util';
import { BOOKING_TIMES, bookingTime, type BookingTime } from '../../src/records/booking-time';
import type { Job } from './job';

/** Customers see which times are taken without reading each other's bookings. */
export const showBookingTimes: Job = {
  follows: ['bookings/{id}', `${BOOKING_TIMES}/{id}`],
  async settle({ id }, { own }) {
    const path = `${BOOKING_TIMES}/${id}`;
    const booking = own.read<BookingTime>(`bookings/${id}`);
    const shown = own.read<BookingTime>(path);
    const due = booking && bookingTime(booking);
    if (isDeepStrictEqual(shown, due)) return;
    await (due ? own.replace(path, due) : own.remove(path));
  },
};
