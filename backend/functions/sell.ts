import type { Sale } from '../../src/records/cloud-routes';
import { cartPath, type Order } from '../../src/records/order';
import type { ChargeRecord } from '../../src/records/payment';
import { cents, sum } from '../../src/rules/money';
import { amountDue } from '../../src/rules/purchase';
import { cardPayment, copiesOf, type Kind, markPaid, noteCardPayment, paidWith, SOLD, type Sold } from '../card-payments';
import type { Context, Records } from '../context';
import { HttpError } from '../http';
import type { NewCharge } from '../payments/provider';
import { id } from './route';

/** JSON knows no times. */
const TIME = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/;
const withTimes = (value: unknown): unknown =>
  JSON.parse(JSON.stringify(value), (_, part: unknown) => (typeof part === 'string' && TIME.test(part) ? new Date(part) : part));

/** Fails for what is not this customer's to pay, or not any more. Answers what has to be paid at least, in cents. */
function leastFor(own: Records, kind: Kind, uid: string, ids: readonly string[], records: readonly Sold[]): number {
  const stored = ids.map((one) => copiesOf(own, kind, one, uid).map((path) => own.read<Sold>(path) as Sold));
  if (stored.flat().some((one) => one.uid !== uid)) throw new HttpError(403, 'This is not yours to pay.');
  if (stored.flat().some(({ paid }) => paid)) throw new HttpError(409, 'This has been paid already.');
  return cents(sum(stored.map(([copy], place) => SOLD[kind].due(copy ?? records[place] ?? {}))));
}

/** An order whose card is refused is due without the fees and the tip of that payment. */
async function takeOffExtras(own: Records, id: string, uid: string): Promise<void> {
  for (const path of copiesOf(own, 'product', id, uid)) {
    const price = amountDue(own.read<Sold>(path) as Order);
    await own.update(path, { price, inappFeesApplied: 0, tipIncluded: 0 });
  }
}

/**
 * Charges a card once for what is sold, and notes it on the records before anybody hears of it: the app that asks may be gone by then. What is
 * not stored yet is stored with its payment. Staff may reduce the price.
 */
export async function sell(
  { own, payments, clock }: Context,
  wanted: NewCharge,
  sale: Partial<Sale>,
  staff: boolean,
): Promise<ChargeRecord> {
  const { type: kind, uid } = wanted.metadata;
  const paidFor = wanted.paidFor as string;
  const records = [sale.records ?? []].flat().map((record) => ({ ...(withTimes(record) as Sold), id: id({ ...record }, 'id'), uid }));
  const lines = records.flatMap(({ cart }) => [cart ?? []].flat()).map((line) => `${cartPath(uid)}/${id({ ...line }, 'id')}`);
  const ids = records.length ? records.map((record) => record.id) : [paidFor];
  const known = [paidFor, ...ids].map((one) => cardPayment(own, kind, one)).find((payment) => payment);
  if (!known && leastFor(own, kind, uid, ids, records) > wanted.amount && !staff) throw new HttpError(400, 'This costs more.');

  const made = known ? payments.payment(known.chargeId) : payments.charge(wanted);
  const charge = await made.catch(async (error: unknown) => {
    if (kind === 'product' && !known) await takeOffExtras(own, paidFor, uid);
    throw error;
  });
  const price = charge.amount / 100;
  const before = paidWith(own, charge.id);
  if (before.size) {
    if (charge.amount === wanted.amount && before.size === ids.length && ids.every((one) => before.has(one))) return charge;
    throw new HttpError(409, `An earlier payment of $${price} has arrived. Please look at what it has paid for before you pay again.`);
  }
  const { inappFeesApplied = 0, tip = 0 } = sale;
  const marks = SOLD[kind].paid({ charge, price, inappFeesApplied, tip }, clock.now(), ids.length);
  await own.batch((batch) => {
    for (const one of ids) noteCardPayment(batch, kind, one, { uid, chargeId: charge.id, marks });
    for (const record of records.filter((one) => !copiesOf(own, kind, one.id, uid).length)) {
      for (const place of [SOLD[kind].desk, SOLD[kind].own(uid)]) batch.replace(`${place}/${record.id}`, { ...record, ...marks });
    }
    for (const line of lines) batch.remove(line);
  });
  for (const one of ids) await markPaid(own, kind, one);
  return charge;
}
