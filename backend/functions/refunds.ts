import type { Booking } from '../../src/records/booking';
import { BOOKINGS } from '../../src/records/booking';
import { cancelRefusal } from '../../src/rules/cancellation';
import { exact } from '../../src/rules/money';
import type { Context } from '../context';
import { HttpError } from '../http';
import { paidBookingsPath, type PaidBookings } from '../jobs/bookings';
import { id, isTeam, number, type Answers, type Call } from './route';

export const REFUNDS: Answers<'refundCharge'> = {
  async refundCharge(call, context) {
    const { uid, body } = call;
    if (!isTeam(context.own, uid)) return refundCancelled(call, context);
    const before = body['refundedBefore'] == null ? undefined : number(body, 'refundedBefore');
    await context.payments.refund(id(body, 'chargeId'), number(body, 'refundAmount'), before);
  },
};

/** A customer gets back his share of the payment as far as the bookable's terms promised it, once for each booking that he has cancelled. */
async function refundCancelled({ uid, body }: Call, { own, payments, clock }: Context): Promise<void> {
  const [charge, amount, bookingId] = [id(body, 'chargeId'), number(body, 'refundAmount'), id(body, 'bookingId')];
  const booking = own.read<Booking>(`${BOOKINGS}/${bookingId}`);
  const paid = own.read<PaidBookings>(paidBookingsPath(charge));
  if (booking?.uid !== uid || !paid?.bookings.includes(bookingId)) throw new HttpError(403, 'This is no payment of yours.');
  if (booking.status !== 'cancelled') throw new HttpError(403, 'This booking has not been cancelled.');
  const refusal = cancelRefusal(booking, paid, clock.now());
  if (refusal) throw new HttpError(403, refusal);
  const payment = await payments.payment(charge);
  if (payment.metadata.uid !== uid || payment.metadata.type !== 'booking') throw new HttpError(403, 'This is no payment of yours.');
  const share = (payment.amount * paid.autoRefundOnUserCancelPercentage) / 100 / paid.bookings.length;
  if (amount > exact(share)) throw new HttpError(403, 'This is more than a cancelled booking gives back. Please contact staff.');
  await payments.refund(charge, amount, undefined, `booking ${bookingId}`);
}
