import type { Bookable, BookableItem } from '../records/bookable';
import type { Booking } from '../records/booking';
import { baseInterval } from './free-times';
import { show } from './time';
import { storedNumber } from './typed-number';

/** What a customer agrees to, one paragraph each. Without an item he books several classes, each with times of its own. */
export function bookingTerms(
  bookable: Bookable,
  item: BookableItem | null,
  { startTime, endTime }: Pick<Booking, 'startTime' | 'endTime'>,
  currency: string,
): string[] {
  const base = baseInterval(bookable);
  const days = storedNumber(bookable.userCantCancelWithinXDaysPrior);
  const cleared = storedNumber(item?.postBookingPrepLength) * base;
  const prep = cleared ? ` (please note that we also allow ${cleared} mins in post preperation time after your appointment.)` : '';
  const duration = `DURATION: The duration of this booking will be ${storedNumber(item?.bookingLength) * base} mins.${prep}`;
  const time = startTime && `TIME: Begins at ${show(startTime, 'full')} & concludes at ${show(endTime, 'full')} .`;
  const limit = days ? `this booking cannot be cancelled within ${days} days of its start time.` : 'Cancellations allowed at any time';
  const refund = `On permitted cancellation (see above) ${bookable.autoRefundOnUserCancelPercentage}% of any payment amount will be refunded.`;
  return [
    `BOOKABLE: ${bookable.name}.  ${bookable.description ?? ''} (${currency})`,
    `VARIANT: ${item?.name ?? 'Multiple'}.  ${item?.description ?? ''}`,
    (item && (bookable.type === 'ongoing' ? duration : time)) ?? '',
    `CANCELLATIONS: ${limit}`,
    `REFUNDS: ${storedNumber(item?.price) > 0 ? refund : 'Not applicable to free or discounted bookings.'}`,
  ].filter(Boolean);
}
