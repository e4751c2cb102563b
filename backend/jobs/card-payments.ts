import type { ChargeRecord } from '../../src/records/payment';
import type { Query } from '../../src/records/stored';
import {
  belongTogether,
  cardPayment,
  isMarked,
  isPaidCopy,
  type Kind,
  markPaid,
  MOST_TOGETHER,
  noteCardPayment,
  paidWith,
  promisedTerms,
  SOLD,
  type Sold,
} from '../card-payments';
import type { Context } from '../context';
import { HttpError } from '../http';
import { isEnough } from '../prices';
import type { Job } from './job';

/**
 * A payment that the server has not noted as it was made, such as one of an older app, belongs to the first order, or all the bookings, that name
 * it by then.
 */
async function adopt(context: Context, kind: Kind, record: Sold): Promise<boolean> {
  const { own, payments } = context;
  const { uid } = record;
  const charge = await payments.payment(String(record.chargeId)).catch((error: unknown): ChargeRecord | null => {
    if (error instanceof HttpError && error.status === 404) return null;
    throw error;
  });
  if (!uid || !charge || charge.metadata.uid !== uid || charge.metadata.type !== kind || paidWith(own, charge.id).size) return false;
  const named = { where: [['chargeId', '==', charge.id]], limit: MOST_TOGETHER + 1 } satisfies Query;
  const others = kind === 'booking' ? own.readList<Sold>(SOLD.booking.own(uid), named) : [];
  const sold = [record, ...others.filter(({ id }) => id !== record.id)];
  const ids = sold.map(({ id }) => id);
  if (!belongTogether(kind, sold) || !isEnough(context, kind, uid, ids, charge.amount - charge.amount_refunded)) return false;
  const terms = promisedTerms(own, record);
  await own.batch((batch) => {
    sold.forEach(({ id, inappFeesApplied, tipIncluded, paidAt }, place) => {
      const payment = { charge, price: charge.amount / 100, inappFeesApplied: inappFeesApplied ?? 0, tip: tipIncluded ?? 0 };
      const marks = SOLD[kind].paid(payment, paidAt ?? new Date(charge.created * 1000), sold.length, place);
      noteCardPayment(batch, kind, id, { uid, chargeId: charge.id, marks, terms });
    });
  });
  return true;
}

/** Customers write their records themselves: one is paid by card only if the card provider knows the payment, for this record and this customer. */
export const holdToCardPayments: readonly Job[] = (['product', 'booking'] as const).map((kind) => ({
  follows: [`${SOLD[kind].desk}/{id}`, `${SOLD[kind].own('{uid}')}/{id}`],
  async settle({ id, uid }, context, path) {
    const { own } = context;
    const payment = cardPayment(own, kind, id);
    const record = own.read<Sold>(path);
    if (payment && (!uid || uid === payment.uid) && isPaidCopy(own, kind, id, path)) {
      if (!record || !isMarked(record, payment)) await markPaid(own, kind, id); // one that is gone may be archived
      return;
    }
    if (!record?.paid || (record.paymentMethod ?? record.paymentType) !== 'stripe') return;
    if (await adopt(context, kind, record)) await markPaid(own, kind, id);
    else await own.update(path, SOLD[kind].unpaid);
  },
}));
