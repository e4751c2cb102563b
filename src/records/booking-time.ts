import type { Stored } from './stored';

/**
 * The part of a booking that everybody may see: when a place is taken, never by whom.
 * Field names and shape are the booking's own, so the same queries and rules serve both.
 */
export interface BookingTime extends Stored {
  bookableId: string | null;
  bookableItemId: string | null;
  status: string;
  startTime: Date | null;
  endTime: Date | null;
  number: number | null;
  sentAt: Date | null;
  bookableItem: {
    id: string | null;
    bookingLength: number | null;
    splitBookingGap: number | null;
    splitBookingLength: number | null;
    postBookingPrepLength: number | null;
  } | null;
  bookable: { ongoingOptions: { baseIntervalMins: number | string | null } | null } | null;
}

export const BOOKING_TIMES = 'bookingTimes';

export function bookingTime(booking: BookingTime): BookingTime {
  const { id, bookableId, bookableItemId, status, startTime, endTime, number, sentAt, bookableItem: item, bookable } = booking;
  const known = <T>(value: T | null | undefined): T | null => value ?? null;
  return {
    id,
    bookableId: known(bookableId),
    bookableItemId: known(bookableItemId),
    status,
    startTime: known(startTime),
    endTime: known(endTime),
    number: known(number),
    sentAt: known(sentAt),
    bookableItem: item && {
      id: known(item.id),
      bookingLength: known(item.bookingLength),
      splitBookingGap: known(item.splitBookingGap),
      splitBookingLength: known(item.splitBookingLength),
      postBookingPrepLength: known(item.postBookingPrepLength),
    },
    bookable: bookable && {
      ongoingOptions: bookable.ongoingOptions && { baseIntervalMins: known(bookable.ongoingOptions.baseIntervalMins) },
    },
  };
}
