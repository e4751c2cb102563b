import { type Booking, BOOKINGS, customerBookingsPath } from '../../src/records/booking';
import { type CancelTerms, cancelRefusal, refundOnCancel } from '../../src/rules/cancellation';
import { MINUTE } from '../../src/rules/duration';
import { cents } from '../../src/rules/money';
import type { Context } from '../context';
import { HttpError } from '../http';
import type { Job } from '../jobs/job';
import { askFor, finishOpen } from '../payments/open';
import { isTeam } from '../segments';
import { oneByOne } from '../turns';
import { isPaidCopy, markPaid } from './note';
import { amountOf, cardPayment, copiesOf, givenOf, type Kind, paidWith, paymentPath, SOLD } from './sold';

/** What somebody asks to have given back of a charge, in cents. */
interface Refund {
  chargeId: string;
  amount: number;
  /** The booking for whose cancelling it is given back, also when staff ask for it. */
  bookingId?: string;
  /** Of staff: the order or booking whose payment it is, and what had gone back as far as they know. */
  paidFor?: string;
  before?: number;
}

/** What is about to go back to a card. It is written down first, as a sale is. */
interface OpenRefund {
  kind: Kind;
  uid: string;
  paidFor: string;
  amount: number;
  /** What had gone back of the charge before staff gave this. Without it a cancelled booking gives it back, whatever else has gone back. */
  before?: number;
  /** An older server said so of all, and false of what a cancelled booking gives back. */
  byStaff?: boolean;
}

const OPEN_REFUNDS = 'openRefunds';

const inTurn = oneByOne();

/** By charge: who asks while the provider is still giving back, or after its answer was lost, finds what has been given. */
const refundInTurn = (context: Context, chargeId: string, work?: () => Promise<void>): Promise<void> =>
  inTurn(chargeId, async () => {
    await finish(context, chargeId);
    await work?.();
  });

export const refundCharge = (context: Context, uid: string, asked: Refund): Promise<void> =>
  refundInTurn(context, asked.chargeId, () => {
    if (!isTeam(context.own, uid)) return refundCancelled(context, uid, asked);
    const cancelled = asked.bookingId && cardPayment(context.own, 'booking', asked.bookingId);
    return cancelled ? refundCancelled(context, cancelled.uid, asked) : refundByStaff(context, asked);
  });

/** A customer gets back his share of the payment as far as the bookable's terms promised it, once for each booking that he has cancelled. */
async function refundCancelled(context: Context, uid: string, { chargeId, amount, bookingId = '' }: Refund): Promise<void> {
  const { own, clock } = context;
  const copies = copiesOf(own, 'booking', bookingId, uid).filter((path) => isPaidCopy(own, 'booking', bookingId, path));
  const [booking, ...others] = copies.map((path) => own.read<Booking>(path));
  const noted = paidWith(own, chargeId).get(bookingId);
  const terms = own.read<CancelTerms>(`paidBookings/${chargeId}`) ?? noted?.terms; // the first is of an older server
  if (booking?.uid !== uid || noted?.uid !== uid || !terms) throw new HttpError(403, 'This is no payment of yours.');
  // Once staff have archived theirs, only the customer's own copy can say so.
  const onDesk = copies[0].startsWith(`${BOOKINGS}/`) ? own.documents.get(copies[0]) : null;
  if ((onDesk ? booking : others.at(-1))?.status !== 'cancelled') throw new HttpError(403, 'This booking has not been cancelled.');
  // Who has cancelled in time gets his money also when the bank, or the server, was out of reach until now.
  const ago = onDesk ? Date.now() - onDesk.updated / 1000 : 0;
  const refusal = cancelRefusal(booking, terms, new Date(+clock.now() - ago));
  if (refusal) throw new HttpError(403, refusal);
  if (amount > refundOnCancel(noted.marks as Booking, terms))
    throw new HttpError(403, 'This is more than a cancelled booking gives back. Please contact staff.');
  // The provider would take it from the other bookings that were paid with this one.
  if (amount + (noted.givenBack ?? 0) > amountOf(noted))
    throw new HttpError(403, 'Staff have given back a part of this payment already. Please contact them.');
  if (!noted.backOnCancel) await giveBack(context, chargeId, { kind: 'booking', uid, paidFor: bookingId, amount });
}

/** Who cancels gets back what was promised, also when his app is closed, or has no connection, before it asks for it. */
export const refundBookings: Job = {
  follows: [`${BOOKINGS}/{id}`, `${customerBookingsPath('{uid}')}/{id}`],
  async settle({ id: bookingId }, context, path) {
    const { status, cancelledBy, refundedAmount } = context.own.read<Booking>(path) ?? {};
    const payment = cardPayment(context.own, 'booking', bookingId);
    if (status !== 'cancelled' || cancelledBy !== 'user' || !payment?.terms || payment.backOnCancel) return null;
    if (cents(refundedAmount ?? 0) > givenOf(payment)) return null; // an older server has noted it on the record alone
    const { uid, chargeId, marks, terms } = payment;
    const amount = refundOnCancel(marks as Booking, terms);
    if (!amount) return null;
    try {
      await refundInTurn(context, chargeId, () => refundCancelled(context, uid, { chargeId, amount, bookingId }));
      return null;
    } catch (error) {
      const isOpen = context.own.documents.get(`${OPEN_REFUNDS}/${chargeId}`);
      if (error instanceof HttpError && !isOpen) return null; // it is for the staff to decide
      console.error(`The booking ${bookingId} could not be refunded yet:`, error);
      return new Date(+context.clock.now() + MINUTE);
    }
  },
};

async function refundByStaff(context: Context, { chargeId, amount, paidFor = '', before }: Refund): Promise<void> {
  const { own, payments } = context;
  const shares = paidWith(own, chargeId);
  const share = shares.get(paidFor);
  if (paidFor && !share && shares.size) throw new HttpError(409, 'This payment was made for something else.');
  if (!share) return void (await payments.refund(chargeId, amount, before));
  const given = givenOf(share);
  if (before !== undefined && given === before + amount) return; // it was asked for twice
  // The provider would take it from the other bookings that were paid with this one.
  if ((before ?? given) !== given || given + amount > amountOf(share))
    throw new HttpError(409, 'Somebody else has refunded this payment in the meantime.');
  const { metadata, amount_refunded } = await payments.payment(chargeId);
  await giveBack(context, chargeId, { kind: metadata.type as Kind, uid: share.uid, paidFor, amount, before: amount_refunded });
}

const giveBack = (context: Context, chargeId: string, open: OpenRefund): Promise<void> =>
  askFor(context.own, `${OPEN_REFUNDS}/${chargeId}`, open, () => finish(context, chargeId));

/** Gives back what is written down for a charge, and notes it. However often that is tried, it happens once. */
async function finish({ own, payments }: Context, chargeId: string): Promise<void> {
  const path = `${OPEN_REFUNDS}/${chargeId}`;
  const open = own.read<OpenRefund>(path);
  if (!open) return;
  const { kind, uid, paidFor, amount, before, byStaff = before !== undefined } = open;
  await payments.refund(chargeId, amount, before, byStaff ? undefined : `booking ${paidFor}`);
  const payment = cardPayment(own, kind, paidFor); // an older server has also given back what it had not noted
  const givenBack = (payment?.givenBack ?? 0) + amount;
  const customers = `${SOLD[kind].own(uid)}/${paidFor}`;
  await own.batch((batch) => {
    if (payment) batch.update(paymentPath(kind, paidFor), byStaff ? { givenBack } : { backOnCancel: amount });
    if (kind === 'product' && own.documents.get(customers)) batch.update(customers, { status: 'refunded' });
    batch.remove(path);
  });
  await markPaid(own, kind, paidFor);
}

/** Goes on with what was begun when the bank did not answer, or the server ended. What it refuses now an earlier try may still bring about. */
export const finishRefunds = (context: Context): Promise<void> =>
  finishOpen(context, OPEN_REFUNDS, (chargeId) =>
    refundInTurn(context, chargeId).catch((error: unknown) => {
      if (!(error instanceof HttpError)) throw error;
    }),
  );
