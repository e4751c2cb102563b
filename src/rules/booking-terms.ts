import type { Booking } from '../records/booking';
import { baseInterval } from './free-times';
import { show } from './time';
import { storedNumber } from './typed-number';

/** What a customer agrees to, one paragraph each. Several classes have each times of their own. */
export function bookingTerms(bookings: readonly Booking[], currency: string): string[] {
  const [{ bookable, bookableItem, startTime, endTime, locationTimezone: zone }, ...others] = bookings;
  const item = others.length ? null : bookableItem;
  const base = baseInterval(bookable);
  const days = storedNumber(bookable.userCantCancelWithinXDaysPrior);
  const cleared = storedNumber(item?.postBookingPrepLength) * base;
  const prep = cleared ? ` (please note that we also allow ${cleared} mins in post preperation time after your appointment.)` : '';
  const duration = `DURATION: The duration of this booking will be ${storedNumber(item?.bookingLength) * base} mins.${prep}`;
  const time = startTime && `TIME: Begins at ${show(startTime, 'timeFirst', zone)} & concludes at ${show(endTime, 'timeFirst', zone)} .`;
  const limit = days ? `this booking cannot be cancelled within ${days} days of its start time.` : 'Cancellations allowed at any time';
  const refund = `On permitted cancellation (see above) ${bookable.autoRefundOnUserCancelPercentage}% of any payment amount will be refunded.`;
  const { allowUserCancel: own } = bookable;
  const costs = bookings.some((booking) => booking.bookableItem.price > 0);
  return [
    `BOOKABLE: ${bookable.name}.  ${bookable.description ?? ''} (${currency})`,
    `VARIANT: ${item?.name ?? 'Multiple'}.  ${item?.description ?? ''}`,
    (item && (bookable.type === 'ongoing' ? duration : time)) ?? '',
    `CANCELLATIONS: ${own ? limit : 'Please contact our staff to cancel this booking.'}`,
    `REFUNDS: ${costs ? (own ? refund : 'Please ask our staff.') : 'Not applicable to free or discounted bookings.'}`,
  ].filter(Boolean);
}
