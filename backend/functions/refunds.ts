import { type Booking, BOOKINGS, customerBookingsPath } from '../../src/records/booking';
import { type CancelTerms, cancelRefusal, refundOnCancel } from '../../src/rules/cancellation';
import { MINUTE } from '../../src/rules/duration';
import { cents } from '../../src/rules/money';
import type { Context } from '../context';
import { HttpError } from '../http';
import type { Job } from '../jobs/job';
import { giveBack, isPaidCopy, OPEN_REFUNDS, type OpenRefund } from '../sales/note';
import { cardPayment, copiesOf, paidWith, storedOf } from '../sales/sold';
import { oneByOne } from '../turns';
import { id, isTeam, number, type Answers, type Call } from './route';

const inTurn = oneByOne();

/** By charge: who asks while the provider is still giving back, or after its answer was lost, finds what has been given. */
const refundInTurn = (context: Context, chargeId: string, work?: () => Promise<void>): Promise<void> =>
  inTurn(chargeId, async () => {
    await giveBack(context, chargeId);
    await work?.();
  });

export const REFUNDS: Answers<'refundCharge'> = {
  refundCharge: (call, context) => refundInTurn(context, id(call.body, 'chargeId'), () => refundCharge(call, context)),
};

async function refundCharge(call: Call, context: Context): Promise<void> {
  const { uid, body } = call;
  if (!isTeam(context.own, uid)) return refundCancelled(call, context);
  const cancelled = body['bookingId'] == null ? null : cardPayment(context.own, 'booking', id(body, 'bookingId'));
  if (cancelled) return refundCancelled({ uid: cancelled.uid, body }, context); // in his name
  const before = body['refundedBefore'] == null ? undefined : number(body, 'refundedBefore');
  await refund(body, context, body['paidFor'] == null ? null : id(body, 'paidFor'), before);
}

/** A customer gets back his share of the payment as far as the bookable's terms promised it, once for each booking that he has cancelled. */
async function refundCancelled({ uid, body }: Call, context: Context): Promise<void> {
  const { own, clock } = context;
  const [charge, amount, bookingId] = [id(body, 'chargeId'), number(body, 'refundAmount'), id(body, 'bookingId')];
  const copies = copiesOf(own, 'booking', bookingId, uid).filter((path) => isPaidCopy(own, 'booking', bookingId, path));
  const [booking, ...others] = copies.map((path) => own.read<Booking>(path));
  const noted = paidWith(own, charge).get(bookingId);
  const terms = own.read<CancelTerms>(`paidBookings/${charge}`) ?? noted?.terms; // the first is of an older server
  if (booking?.uid !== uid || noted?.uid !== uid || !terms) throw new HttpError(403, 'This is no payment of yours.');
  // Once staff have archived theirs, only the customer's own copy can say so.
  const onDesk = copies[0].startsWith(`${BOOKINGS}/`) ? own.documents.get(copies[0]) : null;
  if ((onDesk ? booking : others.at(-1))?.status !== 'cancelled') throw new HttpError(403, 'This booking has not been cancelled.');
  // Who has cancelled in time gets his money also when the bank, or the server, was out of reach until now.
  const ago = onDesk ? Date.now() - onDesk.updated / 1000 : 0;
  const refusal = cancelRefusal(booking, terms, new Date(+clock.now() - ago));
  if (refusal) throw new HttpError(403, refusal);
  const share = noted.marks as Booking;
  if (amount > refundOnCancel(share, terms))
    throw new HttpError(403, 'This is more than a cancelled booking gives back. Please contact staff.');
  // The provider would take it from the other bookings that were paid with this one.
  if (amount + (noted.givenBack ?? 0) > cents(share.paymentAmount))
    throw new HttpError(403, 'Staff have given back a part of this payment already. Please contact them.');
  if (!noted.backOnCancel) await refund(body, context, bookingId, undefined, true);
}

/** Who cancels gets back what was promised, also when his app is closed, or has no connection, before it asks for it. */
export const refundBookings: Job = {
  follows: [`${BOOKINGS}/{id}`, `${customerBookingsPath('{uid}')}/{id}`],
  async settle({ id: bookingId }, context, path) {
    const { status, cancelledBy, refundedAmount } = context.own.read<Booking>(path) ?? {};
    const payment = cardPayment(context.own, 'booking', bookingId);
    if (status !== 'cancelled' || cancelledBy !== 'user' || !payment?.terms) return null;
    if (cents(refundedAmount ?? 0) > (payment.givenBack ?? 0)) return null; // more than staff have given: he has it
    const { uid, chargeId, marks, terms } = payment;
    const body = { chargeId, bookingId, refundAmount: refundOnCancel(marks as Booking, terms) };
    if (!body.refundAmount) return null;
    try {
      await refundInTurn(context, chargeId, () => refundCancelled({ uid, body }, context));
      return null;
    } catch (error) {
      if (error instanceof HttpError) return null; // it is for the staff to decide
      console.error(`The booking ${bookingId} could not be refunded yet:`, error);
      return new Date(+context.clock.now() + MINUTE);
    }
  },
};

const CHANGED = 'Somebody else has refunded this payment in the meantime.';

/** `paidFor` is the order or booking whose payment it is. */
async function refund(body: Call['body'], context: Context, paidFor: string | null, before?: number, cancelled = false): Promise<void> {
  const { own, payments } = context;
  const [chargeId, amount] = [id(body, 'chargeId'), number(body, 'refundAmount')];
  const { metadata, amount_refunded } = await payments.payment(chargeId);
  const shares = paidWith(own, chargeId);
  if (paidFor && shares.size && !shares.has(paidFor)) throw new HttpError(409, 'This payment was made for something else.');
  const share = paidFor && !cancelled && shares.size > 1 ? shares.get(paidFor) : null;
  if (share) {
    const [booking] = storedOf(own, 'booking', [paidFor as string], share.uid);
    const given = Math.max(cents(booking?.refundedAmount ?? 0), (share.givenBack ?? 0) + (share.backOnCancel ?? 0));
    // The provider would take it from the other bookings that were paid with this one.
    if (given + amount > cents((share.marks as Booking).paymentAmount)) throw new HttpError(409, CHANGED);
  }
  const { type: kind, uid } = metadata;
  if (!paidFor || !kind || !uid) return void (await payments.refund(chargeId, amount, before));
  if (before !== undefined && amount_refunded === before + amount) return; // it was asked for twice
  if (before !== undefined && amount_refunded !== before) throw new HttpError(409, CHANGED);
  const open: OpenRefund = { kind, uid, paidFor, amount, byStaff: !cancelled, before: amount_refunded };
  await own.replace(`${OPEN_REFUNDS}/${chargeId}`, open);
  await giveBack(context, chargeId);
}

/** Goes on with what was begun when the bank did not answer, or the server ended. */
export async function finishRefunds(context: Context): Promise<void> {
  for (const { id: chargeId } of context.own.readList(OPEN_REFUNDS))
    await refundInTurn(context, chargeId).catch((error: unknown) => console.error(`${chargeId} could not be refunded yet:`, error));
}
