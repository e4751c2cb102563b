import type { Booking } from '../../src/records/booking';
import { BOOKING_TIMES } from '../../src/records/booking-time';
import type { Order } from '../../src/records/order';
import type { ChargeMeta, ChargeRecord } from '../../src/records/payment';
import type { Context, Records } from '../context';
import { updateIfThere } from '../firestore/records';
import { timeShown } from '../jobs/bookings';
import type { Job } from '../jobs/job';
import { promisedTerms } from './prices';
import { followBookings, followOrder } from './results';
import {
  amountOf,
  type CardPayment,
  cardPayment,
  copiesOf,
  createdAt,
  givenOf,
  type Kind,
  type OpenSale,
  paymentPath,
  SOLD,
  type Sold,
  storedOf,
} from './sold';

export const OPEN_SALES = 'openSales';
/** An older server named it by what is paid for. */
export const openSalePath = ({ sale, type, paidFor }: Partial<ChargeMeta>): string => `${OPEN_SALES}/${sale ?? `${type}_${paidFor}`}`;

/** Notes a charge on all that it has paid for. What was not stored yet is stored with its payment and all that follows from it. */
export async function noteSale({ own, clock }: Context, sale: OpenSale, charge: ChargeRecord): Promise<void> {
  const { kind, uid, ids, records, inappFeesApplied, tip } = sale;
  const now = clock.now();
  const payment = { charge, price: charge.amount / 100, inappFeesApplied, tip };
  const prices = sale.prices ?? ids.map(() => null);
  const marks = new Map(ids.map((id, place) => [id, SOLD[kind].paid(payment, now, prices, place)]));
  const [first] = [...records.filter(({ id }) => id === ids[0]), ...storedOf(own, kind, [ids[0]], uid)];
  const terms = first ? promisedTerms(own, first, now) : null;
  await own.batch((batch) => {
    let back = charge.amount_refunded; // staff may have given back a part before its answer came
    for (const [id, facts] of marks) {
      const noted: CardPayment = { uid, chargeId: charge.id, marks: facts, terms };
      const givenBack = Math.min(back, amountOf(noted));
      batch.replace(paymentPath(kind, id), { ...noted, givenBack });
      back -= givenBack;
    }
    for (const record of records) {
      for (const place of [SOLD[kind].desk, SOLD[kind].own(uid)])
        batch.replace(`${place}/${record.id}`, { ...record, ...marks.get(record.id) });
      const time = kind === 'booking' && timeShown(own, record as Booking, null);
      if (time) batch.replace(`${BOOKING_TIMES}/${record.id}`, time); // whoever pays next counts the places
    }
    if (records.length && kind === 'product') followOrder(own, batch, records[0] as Order, uid, now);
    if (records.length && kind === 'booking') followBookings(own, batch, records as Booking[], uid, now);
    for (const line of sale.lines) batch.remove(line);
    batch.remove(openSalePath(charge.metadata));
  });
  for (const id of ids) await markPaid(own, kind, id);
}

/** What a record says of its card payment, and of what has gone back. */
function factsOf(payment: CardPayment): object {
  const given = givenOf(payment);
  return { ...payment.marks, ...(given > 0 && { refundedAmount: given / 100 }) };
}

/** The app writes the same, but for the moment, if it is still there. */
const isMarked = (record: Sold, payment: CardPayment): boolean =>
  Object.entries(factsOf(payment)).every(([field, value]) => field === 'paidAt' || record[field as keyof Sold] === value);

/** What a customer writes anew under the id of something that was paid is not paid. Staff archive a record anew. */
export const isPaidCopy = (own: Records, kind: Kind, id: string, path: string): boolean =>
  path.startsWith(SOLD[kind].archive) || createdAt(own, path) <= createdAt(own, paymentPath(kind, id));

export async function markPaid(own: Records, kind: Kind, id: string): Promise<void> {
  const payment = cardPayment(own, kind, id);
  if (!payment) return;
  const copies = copiesOf(own, kind, id, payment.uid).filter((path) => isPaidCopy(own, kind, id, path));
  for (const path of copies) {
    const record = own.read<Sold>(path);
    if (record && !isMarked(record, payment)) await updateIfThere(own, path, factsOf(payment));
  }
}

/** Customers write their records themselves: one is paid by card only if the server has noted it. It may have ended before it marked them. */
export const holdToCardPayments: readonly Job[] = (['product', 'booking'] as const).map((kind) => ({
  follows: [`${SOLD[kind].desk}/{id}`, `${SOLD[kind].own('{uid}')}/{id}`, paymentPath(kind, '{id}')],
  async settle({ id, uid }, { own }, path) {
    const payment = cardPayment(own, kind, id);
    const record = own.read<Sold>(path);
    if (payment && (!uid || uid === payment.uid) && isPaidCopy(own, kind, id, path)) {
      if (!record || !isMarked(record, payment)) await markPaid(own, kind, id); // one that is gone may be archived
    } else if (record?.paid && (record.paymentMethod ?? record.paymentType) === 'stripe') await own.update(path, SOLD[kind].unpaid);
  },
}));
