import type { Booking } from '../records/booking';
import { DAY } from './duration';
import { cents, exact } from './money';
import { isPast } from './time';
import { storedNumber } from './typed-number';

/** What a booking's own copy of its bookable says about cancelling it. */
export interface CancelTerms {
  allowUserCancel: boolean;
  userCantCancelWithinXDaysPrior: number | null;
  autoRefundOnUserCancelPercentage: number;
}

/** The terms alone, as a bookable names them among all else. */
export const termsOf = ({
  allowUserCancel,
  userCantCancelWithinXDaysPrior,
  autoRefundOnUserCancelPercentage,
}: CancelTerms): CancelTerms => ({
  allowUserCancel,
  userCantCancelWithinXDaysPrior,
  autoRefundOnUserCancelPercentage,
});

/** Why the customer cannot cancel any more; null while he can. */
export function cancelRefusal({ startTime }: Pick<Booking, 'startTime'>, terms: CancelTerms, now: Date): string | null {
  const days = storedNumber(terms.userCantCancelWithinXDaysPrior);
  if (isPast(startTime, now)) return 'This booking has passed. Cannot cancel past bookings.';
  if (terms.allowUserCancel && (!days || !startTime || +now < Math.floor(+startTime / 1000) * 1000 - days * DAY)) return null;
  if (!terms.allowUserCancel || !days) return 'This booking cannot be cancelled here. Please contact staff for urgent cancellations.';
  return `This booking cannot be cancelled within ${exact(days * 24)} hours of the scheduled time. Please contact staff for urgent cancellations.`;
}

/** What the customer gets back on his card when he cancels, in whole cents. Staff's earlier refunds are not counted. */
export function refundOnCancel(
  { paid, paymentMethod, paymentAmount }: Pick<Booking, 'paid' | 'paymentMethod' | 'paymentAmount'>,
  { autoRefundOnUserCancelPercentage: percentage }: Pick<CancelTerms, 'autoRefundOnUserCancelPercentage'>,
): number {
  if (!paid || paymentMethod !== 'stripe') return 0;
  return Math.max(Math.floor(exact((cents(paymentAmount) * storedNumber(percentage)) / 100)), 0);
}
