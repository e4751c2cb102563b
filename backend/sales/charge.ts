import type { Sale } from '../../src/records/cloud-routes';
import { cartPath } from '../../src/records/order';
import type { ChargeRecord } from '../../src/records/payment';
import { DAY, MINUTE } from '../../src/rules/duration';
import { storedNumber } from '../../src/rules/typed-number';
import type { Context, Records } from '../context';
import { id } from '../functions/route';
import { HttpError } from '../http';
import { chargesSince, type NewCharge } from '../payments/provider';
import { oneByOne } from '../turns';
import { admit, refuseCheap, refuseFull, refuseSpent, release } from './judge';
import { noteSale, OPEN_SALES, openSalePath } from './note';
import { currencyAt } from './prices';
import { cardPayment, copiesOf, createdAt, type OpenSale, paidBy, paidWith, type Sold, storedOf } from './sold';

/** The currency is that of the location. */
export type Wanted = Omit<NewCharge, 'currency'>;

/** JSON knows no times. */
const TIME = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/;
const withTimes = (value: unknown): unknown =>
  JSON.parse(JSON.stringify(value), (_, part: unknown) => (typeof part === 'string' && TIME.test(part) ? new Date(part) : part));

/** Each is looked up in the store, and a customer's device may name thousands. */
const MOST_TOGETHER = 100;

/** Lists are searched and sorted by these, and everybody sees a booking's status: the access rules let no customer store anything large there. */
const isSortable = ({ location, status, time, startTime, bookableId }: Sold): boolean =>
  [location, status, time, startTime, bookableId].every((value: unknown) =>
    typeof value === 'string' ? value.length <= 200 : value instanceof Date || !(value instanceof Object),
  );

function readSale(own: Records, { metadata: { type: kind, uid }, paidFor, amount }: Wanted, given: Partial<Sale>): OpenSale {
  const all = [given.records ?? []].flat().map((record) => ({ ...(withTimes(record) as Sold), id: id({ ...record }, 'id'), uid }));
  if (all.length > MOST_TOGETHER) throw new HttpError(400, 'These are too many to be paid at once.');
  if (!all.every(isSortable)) throw new HttpError(400, 'This cannot be stored.');
  const records = all.filter((record) => !copiesOf(own, kind, record.id, uid).length);
  const lines = all.flatMap(({ cart }) => [cart ?? []].flat()).map((line) => `${cartPath(uid)}/${id({ ...line }, 'id')}`);
  const ids = all.length ? all.map((record) => record.id) : [paidFor];
  const [inappFeesApplied, tip] = [storedNumber(given.inappFeesApplied), storedNumber(given.tip)];
  return { kind, uid, amount, ids, records, lines, inappFeesApplied, tip };
}

const LOOK_FIRST = 'Please look at what it has paid for before you pay again.';

/** What somebody has chosen, whatever its record is called. */
const choiceOf = ({ cart, bookableItemId, startTime }: Sold): string => {
  const lines = cart?.map(({ product, quantity, price }) => [product.id, product.options?.map(({ id }) => id), quantity, price]);
  return JSON.stringify(lines ?? [bookableItemId, startTime]);
};

/** By customer: a second call waits for the first, and finds what it has paid for and the stamps that it has left. */
const sellInTurn = oneByOne();

/** Charges a card once for what is sold, and notes it on the records before anybody hears of it: the app that asks may be gone by then. */
export function sell(context: Context, wanted: Wanted, given: Partial<Sale>, staff: boolean): Promise<ChargeRecord> {
  const { own } = context;
  const { uid } = wanted.metadata;
  const before = new Set(paidBy(own, uid));
  return sellInTurn(uid, () => {
    const sale = readSale(own, wanted, given);
    // Whoever starts the app again while his bank still thinks buys the same under another id.
    const arrived = paidBy(own, uid).filter((one) => !before.has(one));
    const bought = storedOf(own, sale.kind, arrived, uid).map(choiceOf);
    if (bought.some((choice) => sale.records.some((record) => choiceOf(record) === choice)))
      throw new HttpError(409, `Your earlier payment has arrived. ${LOOK_FIRST}`);
    return charge(context, wanted, sale, staff).finally(() => release(sale));
  });
}

async function charge(context: Context, wanted: Wanted, sale: OpenSale, staff: boolean): Promise<ChargeRecord> {
  const { own, payments } = context;
  const { kind, uid, ids, amount } = sale;
  const known = [wanted.paidFor, ...ids].map((one) => cardPayment(own, kind, one)).find((payment) => payment);
  if (known && known.uid !== uid) throw new HttpError(403, 'This is not yours to pay.');
  const paid = known ? await payments.payment(known.chargeId) : await chargeCard(context, wanted, sale, staff);
  const before = paidWith(own, paid.id);
  const isSame = paid.amount === amount && before.size === ids.length && ids.every((one) => before.has(one));
  if (isSame) {
    await own.batch((batch) => sale.lines.forEach((line) => batch.remove(line))); // put into the cart anew for another try
    return paid;
  }
  // Whoever changes his form after a try that had no answer has paid for what he had chosen then.
  const isOther = paid.metadata.paidFor !== ids[0];
  if (isOther) {
    release(sale); // he may have chosen the same last place again
    await noteForgotten(context, paid);
  }
  if (isOther || before.size || paid.amount_refunded || (staff && paid.amount !== amount)) {
    const { amount_refunded: back } = await payments.payment(paid.id); // perhaps just now
    const isBack = sale.records.length > 0 && !before.size && back === paid.amount;
    const news = isBack ? 'has gone back to your card. Please choose again.' : `has arrived. ${LOOK_FIRST}`;
    throw new HttpError(409, `An earlier payment of $${paid.amount / 100} ${news}`);
  }
  refuseLess(context, sale, paid);
  await noteSale(context, sale, paid);
  return paid;
}

async function chargeCard(context: Context, wanted: Wanted, sale: OpenSale, staff: boolean): Promise<ChargeRecord> {
  const { own, payments } = context;
  const { kind, uid, ids, records } = sale;
  const [sold] = [...storedOf(own, kind, ids, uid), ...records];
  const currency = currencyAt(own, sold?.location ?? wanted.metadata.location);
  const metadata = { ...wanted.metadata, paidFor: ids[0] };
  const begun = openSalePath(metadata);
  await admit(context, sale, staff);
  const isFirst = !own.documents.get(begun);
  // The bank charges what was asked first, as staff may have reduced it.
  if (isFirst) await own.replace(begun, sale);
  const paid = await payments.charge({ ...wanted, currency, metadata }).catch(async (error: unknown) => {
    if (isFirst && error instanceof HttpError) await own.remove(begun); // else an earlier try may still get through
    throw error;
  });
  if (!isSettled(own, sale)) return paid;
  await returnCharge(context, paid);
  throw new HttpError(409, 'This has been paid at the counter meanwhile. Your card gets its money back.');
}

/** Whether it was paid at the counter while the bank was thinking. */
const isSettled = (own: Records, { kind, ids, uid }: OpenSale): boolean => storedOf(own, kind, ids, uid).some(({ paid }) => paid);

async function returnCharge({ own, payments }: Context, { id, amount, metadata }: ChargeRecord): Promise<void> {
  await payments.refund(id, amount, 0);
  await own.remove(openSalePath(metadata));
}

/** Fails when an earlier charge, which the server could not note, is too little for what is bought now. The tip may be another. */
function refuseLess(context: Context, sale: OpenSale, { amount }: ChargeRecord): void {
  if (amount !== sale.amount) refuseCheap(context, { ...sale, tip: 0 }, amount);
}

/** Makes up for what was left undone when the bank did not answer, or the server ended between a charge and its records. */
export async function noteForgottenCharges(context: Context): Promise<void> {
  const { own, clock, payments } = context;
  // However long the server was down: each was written down just before its charge, whose time is that of the provider's clock.
  const begun = new Map(own.ids(OPEN_SALES).map((id) => [`${OPEN_SALES}/${id}`, createdAt(own, `${OPEN_SALES}/${id}`) / 1000]));
  if (!begun.size) return;
  for (const charge of await chargesSince(payments, Math.floor((Math.min(...begun.values()) - MINUTE) / 1000))) {
    const path = openSalePath(charge.metadata);
    const { uid } = charge.metadata;
    if (uid && charge.paid && begun.has(path))
      await sellInTurn(uid, () => noteForgotten(context, charge)).catch((error: unknown) => {
        console.error(`The charge ${charge.id} could not be noted:`, error);
        begun.delete(path);
      });
  }
  // What was not charged within a day never is, and later starts need not look so far back for it.
  for (const [path, time] of begun) if (time < +clock.now() - DAY) await own.remove(path);
}

async function noteForgotten(context: Context, { id, metadata }: ChargeRecord): Promise<void> {
  const { own, clock, payments } = context;
  const path = openSalePath(metadata);
  const begun = own.read<OpenSale>(path); // its customer may have tried again meanwhile
  const charge = await payments.payment(id);
  if (!begun || charge.amount_refunded || paidWith(own, id).size) return;
  // What he has sent unpaid since has its place, and has had its stamps.
  const records = begun.records.filter((record) => !copiesOf(own, begun.kind, record.id, begun.uid).length);
  const sale = { ...begun, records };
  const isCancelled = storedOf(own, sale.kind, sale.ids, sale.uid).some(({ status }) => status === 'cancelled');
  if (isCancelled || isSettled(own, sale)) return returnCharge(context, charge);
  try {
    refuseSpent(context, sale);
    if (records.length < begun.records.length) refuseCheap(context, { ...sale, tip: 0 }, charge.amount);
    else refuseLess(context, sale, charge);
    refuseFull(context, sale);
    await noteSale(context, sale, charge);
  } catch (error) {
    const since = createdAt(own, path) / 1000; // none once the charge is noted
    const isHopeless = since && (error instanceof HttpError || since <= +clock.now() - DAY);
    if (!isHopeless) throw error;
    await returnCharge(context, charge); // its customer may have made it too large to be stored
  }
}
