import { type Bookable, type BookableItem, itemsOf } from '../records/bookable';
import type { Booking, BookingStatus } from '../records/booking';
import { timesOf } from './booking';

/** Who has booked one ticket or one dated class. */
export interface Attendance {
  /** As the bookable has it now; one that it no longer has, as it was booked. */
  item: BookableItem;
  startTime: Date | null;
  bookings: Booking[];
}

/** By their start. Classes stand there without bookings too, tickets only with some. */
export function attendance(bookable: Bookable, bookings: readonly Booking[]): Attendance[] {
  const items = new Map(itemsOf(bookable).map((item) => [item.id, item]));
  const found = new Map<string, Attendance>();
  for (const booking of bookings) {
    const { id } = booking.bookableItem;
    const known = found.get(id);
    const item = items.get(id);
    const startTime = (item && timesOf(bookable, item).startTime) ?? booking.startTime; // staff may have moved the class after he cancelled
    if (known) known.bookings.push(booking);
    else found.set(id, { item: item ?? booking.bookableItem, startTime, bookings: [booking] });
  }
  if (bookable.type === 'recurring')
    for (const item of items.values())
      if (!found.has(item.id)) found.set(item.id, { item, startTime: item.startTime ?? null, bookings: [] });
  return [...found.values()].sort((one, other) => +(one.startTime ?? 0) - +(other.startTime ?? 0));
}

export const withStatus = (bookings: readonly Booking[], status: BookingStatus): Booking[] =>
  bookings.filter((booking) => booking.status === status);

/** Whoever has booked twice, which may be a mistake. Guests have no account to tell. */
export const isRepeated = ({ uid }: Booking, among: readonly Booking[]): boolean =>
  !!uid && among.filter((other) => other.uid === uid).length > 1;
