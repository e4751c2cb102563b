import type { Bookable, BookableItem } from '../records/bookable';
import type { BookingStatus } from '../records/booking';
import type { BookingTime } from '../records/booking-time';
import { MINUTE } from './duration';
import { storedNumber } from './typed-number';

type Limited = Pick<BookableItem, 'capacity' | 'number'>;

const isSet = (capacity: unknown) => capacity !== null && capacity !== undefined && capacity !== '';

/** Null without a limit, and below 0 where staff have let more in. */
export const placesLeft = ({ capacity, number }: Limited): number | null =>
  isSet(capacity) ? storedNumber(capacity) - storedNumber(number) : null;

/** Whether somebody can still come to a class or an event. */
export const hasRoom = (item: Limited & Partial<Pick<BookableItem, 'full'>>): boolean => !item.full && (placesLeft(item) ?? 1) > 0;

/** Only items with a limit are worth reading the bookings for. */
export const needsCount = (items: readonly Limited[]): boolean => items.some(({ capacity }) => storedNumber(capacity) !== 0);

/** The items with their attendees, as the confirmed bookings have them. */
export function withAttendees<I extends Pick<BookableItem, 'id' | 'number'>>(items: readonly I[], bookings: readonly BookingTime[]): I[] {
  const attendees = new Map<string, number>();
  for (const { status, bookableItem, number } of bookings) {
    if (status !== 'confirmed' || !bookableItem?.id) continue;
    attendees.set(bookableItem.id, (attendees.get(bookableItem.id) ?? 0) + storedNumber(number));
  }
  return items.map((item) => ({ ...item, number: attendees.get(item.id) ?? 0 }));
}

/** What began before this moment can no longer be booked. */
function lastStart(bookable: Pick<Bookable, 'allowBookingXMinsAfter' | 'prohibitBookingXMinsPrior'>, now: Date): Date {
  const minutes = storedNumber(bookable.allowBookingXMinsAfter) || -storedNumber(bookable.prohibitBookingXMinsPrior);
  return new Date(+now - minutes * MINUTE);
}

/** The classes that can still be booked. */
export const comingClasses = <I extends Pick<BookableItem, 'startTime'>>(bookable: Bookable, items: readonly I[], now: Date): I[] =>
  items.filter(({ startTime }) => startTime && startTime > lastStart(bookable, now));

/** Whether customers see an item without being able to choose it. A class without places left takes requests; a ticket is gone. */
export function isOff(bookable: Bookable, item: BookableItem, now: Date): boolean {
  if (bookable.type !== 'event') return !!item.full;
  const { startTime } = bookable.eventOptions;
  return !hasRoom(item) || (startTime !== null && startTime < lastStart(bookable, now));
}

/** An item for groups is offered to who belongs to one of them. */
export const isFor = ({ requiredGroups }: Partial<Pick<BookableItem, 'requiredGroups'>>, inGroup: (id: string) => boolean): boolean =>
  !requiredGroups?.length || requiredGroups.some(inGroup);

/** A class with a limit confirms while it has places, whatever else the bookable says; what staff have switched off has to be asked for. */
export function statusFor(bookable: Pick<Bookable, 'type' | 'autoConfirm'>, item: BookableItem): BookingStatus {
  if (item.full) return 'request';
  const confirmed = bookable.type === 'recurring' && isSet(item.capacity) ? hasRoom(item) : bookable.autoConfirm;
  return confirmed ? 'confirmed' : 'request';
}
