import type { Sale } from '../../src/records/cloud-routes';
import { cartPath } from '../../src/records/order';
import type { ChargeRecord } from '../../src/records/payment';
import { MINUTE } from '../../src/rules/duration';
import { storedNumber } from '../../src/rules/typed-number';
import type { Context, Records } from '../context';
import { id } from '../functions/route';
import { HttpError } from '../http';
import { askFor, finishOpen, isOver } from '../payments/open';
import { type CardProvider, chargesSince, type NewCharge } from '../payments/provider';
import { oneByOne } from '../turns';
import { noteSale, OPEN_SALES, openSalePath } from './note';
import { keepFor, refuseTaken } from './places';
import { currencyAt, paidPrices, refuseCheap, refuseSpent } from './prices';
import { cardPayment, copiesOf, createdAt, type Kind, type OpenSale, paidBy, paidWith, type Sold, storedOf } from './sold';

/** The currency is that of the location. */
export type Wanted = Omit<NewCharge, 'currency'>;

/** By customer: a second call waits for the first, and finds what it has paid for and the stamps that it has left. */
const sellInTurn = oneByOne();

/** Charges a card once for what is sold, and notes it on the records before anybody hears of it: the app that asks may be gone by then. */
export function sell(context: Context, wanted: Wanted, given: Partial<Sale>, staff: boolean): Promise<ChargeRecord> {
  const { own, payments } = context;
  const { uid } = wanted.metadata;
  const before = new Set(paidBy(own, uid));
  return sellInTurn(uid, async () => {
    const sale = readSale(own, wanted, given);
    const { kind, ids, records, lines, amount } = sale;
    const choices = [...storedOf(own, kind, ids, uid), ...records].map(choiceOf);
    const tries = earlierTries(own, sale, choices);
    if (tries.length) await noteCharged(context, tries);
    const arrived = paidBy(own, uid).filter((one) => !before.has(one) && !ids.includes(one));
    refuseAgain(choices, storedOf(own, kind, arrived, uid));
    const [known] = [wanted.paidFor, ...ids].flatMap((one) => cardPayment(own, kind, one) ?? []);
    if (known && known.uid !== uid) throw new HttpError(403, 'This is not yours to pay.');
    const paid = known ? await payments.payment(known.chargeId) : await charge(context, wanted, sale, staff);

    const noted = paidWith(own, paid.id);
    if (paid.amount !== amount || noted.size !== ids.length || !ids.every((one) => noted.has(one))) throw otherwisePaid(own, sale, paid);
    await own.batch((batch) => lines.forEach((line) => batch.remove(line))); // put into the cart anew for another try
    return paid;
  });
}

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

/** The open sales of the same under other ids: whoever has had no answer, and starts the app again, may have paid for them. */
function earlierTries(own: Records, { uid, ids }: OpenSale, choices: readonly string[]): string[] {
  const open = own.readList<OpenSale>(OPEN_SALES, { where: [['uid', '==', uid]] });
  const isSame = (one: OpenSale) =>
    !one.ids.some((id) => ids.includes(id)) && one.records.some((record) => choices.includes(choiceOf(record)));
  return open.filter(isSame).map(({ id }) => id);
}

/** Fails for what was paid since the call came in: whoever starts the app again while his bank thinks buys the same under another id. */
function refuseAgain(choices: readonly string[], arrived: readonly Sold[]): void {
  if (arrived.some((one) => choices.includes(choiceOf(one)))) throw new HttpError(409, `Your earlier payment has arrived. ${LOOK_FIRST}`);
}

/** Answers the charge that was made, which may be that of an earlier try. */
async function charge(context: Context, wanted: Wanted, chosen: OpenSale, staff: boolean): Promise<ChargeRecord> {
  const { own, payments } = context;
  const { kind, uid, ids, records } = chosen;
  const [sold] = [...storedOf(own, kind, ids, uid), ...records];
  const currency = currencyAt(own, sold?.location ?? wanted.metadata.location);
  admit(context, chosen, staff);
  const sale = ids.length > 1 ? { ...chosen, prices: paidPrices(context, chosen) } : chosen;
  return keepFor(sale, async () => {
    const metadata = { ...wanted.metadata, paidFor: ids[0], sale: own.newId() };
    const path = openSalePath(metadata);
    const paid = await askFor(own, path, sale, () => chargeOnce(payments, { ...wanted, currency, metadata }));
    if (paid.metadata.sale === metadata.sale) {
      await finishSale(context, sale, paid);
      return paid;
    }
    // Whoever changes his form after a try that had no answer has paid for what he had chosen then.
    await own.remove(path);
    const earlier = openSalePath(paid.metadata);
    // The server may have begun anew with a backup that is older than this charge.
    if (!own.documents.get(earlier) && !paidWith(own, paid.id).size) await own.replace(earlier, sale);
    await noteForgotten(context, paid);
    return paid;
  });
}

/** Answers the charge of an earlier try, if there was one. What has gone back since pays for nothing, so it is asked for anew, after that charge. */
async function chargeOnce(payments: CardProvider, wanted: NewCharge): Promise<ChargeRecord> {
  const paid = await payments.charge(wanted);
  if (paid.metadata.sale === wanted.metadata.sale) return paid;
  const { amount, amount_refunded } = await payments.payment(paid.id);
  return amount_refunded < amount ? paid : chargeOnce(payments, { ...wanted, paidFor: `${wanted.paidFor} after ${paid.id}` });
}

/** Fails in words for the customer. Staff may reduce a price, and let more people in. */
function admit(context: Context, sale: OpenSale, staff: boolean): void {
  const { kind, uid, ids, records } = sale;
  const stored = storedOf(context.own, kind, ids, uid);
  if (stored.some((one) => one.uid !== uid)) throw new HttpError(403, 'This is not yours to pay.');
  if (stored.some(({ paid }) => paid)) throw new HttpError(409, 'This has been paid already.');
  // Classes of one bookable share the amount, and the terms by which it is given back. An order says the whole amount of its charge.
  const bookables = new Set([...stored, ...records].map(({ bookableId }) => bookableId));
  const belongTogether = kind === 'booking' && bookables.size === 1 && new Set(ids).size === ids.length;
  if (ids.length > 1 && !belongTogether) throw new HttpError(400, 'These can only be paid one by one.');
  if (!staff) {
    if (isCancelled(kind, stored)) throw new HttpError(409, 'This booking has been cancelled.');
    refuseCheap(context, sale);
    refuseTaken(context, sale);
  }
}

/** The steps of an order have the names that staff give them. */
const isCancelled = (kind: Kind, stored: readonly Sold[]): boolean =>
  kind === 'booking' && stored.some(({ status }) => status === 'cancelled');

/** Notes a charge, or gives it back for what was paid at the counter, or cancelled, while the bank was thinking. */
async function finishSale(context: Context, sale: OpenSale, paid: ChargeRecord): Promise<void> {
  const stored = storedOf(context.own, sale.kind, sale.ids, sale.uid);
  if (stored.some((one) => one.paid) || isCancelled(sale.kind, stored)) await returnCharge(context, paid);
  else await noteSale(context, sale, paid);
}

async function returnCharge({ own, payments }: Context, { id, amount, amount_refunded, metadata }: ChargeRecord): Promise<void> {
  await payments.refund(id, amount - amount_refunded, amount_refunded);
  await own.remove(openSalePath(metadata));
}

/** What is said of a charge that has not paid for just this. */
function otherwisePaid(own: Records, { kind, ids, uid }: OpenSale, { id, amount, metadata }: ChargeRecord): HttpError {
  const isNoted = paidWith(own, id).size > 0;
  if (!isNoted && storedOf(own, kind, ids, uid).some(({ paid }) => paid))
    return new HttpError(409, 'This has been paid at the counter meanwhile. Your card gets its money back.');
  const isBack = !isNoted && !own.documents.get(openSalePath(metadata));
  const news = isBack ? 'has gone back to your card. Please choose again.' : `has arrived. ${LOOK_FIRST}`;
  return new HttpError(409, `An earlier payment of $${amount / 100} ${news}`);
}

/** What was charged since the first of these open sales was written down, by the path of its sale. */
async function chargedFor({ own, payments }: Context, open: readonly string[]): Promise<Map<string, ChargeRecord>> {
  const begun = open.map((id) => createdAt(own, `${OPEN_SALES}/${id}`) / 1000);
  // However long the server was down: each was written down just before its charge, whose time is that of the provider's clock.
  const charges = begun.length ? await chargesSince(payments, Math.floor((Math.min(...begun) - MINUTE) / 1000)) : [];
  return new Map(charges.filter(({ paid }) => paid).map((one) => [openSalePath(one.metadata), one]));
}

/** Notes what these open sales have brought. Fails when that cannot be done yet: their customer would pay twice. */
async function noteCharged(context: Context, open: readonly string[]): Promise<void> {
  const charged = await chargedFor(context, open);
  for (const id of open) {
    const found = charged.get(`${OPEN_SALES}/${id}`);
    if (found) await noteForgotten(context, found);
  }
}

/** Makes up for what was left undone when the bank did not answer, or the server ended between a charge and its records. */
export async function noteForgottenCharges(context: Context): Promise<void> {
  const charged = await chargedFor(context, context.own.ids(OPEN_SALES));
  await finishOpen(context, OPEN_SALES, (id) => {
    const found = charged.get(`${OPEN_SALES}/${id}`);
    return found && sellInTurn(String(found.metadata.uid), () => noteForgotten(context, found));
  });
}

async function noteForgotten(context: Context, { id, metadata }: ChargeRecord): Promise<void> {
  const { own, payments } = context;
  const path = openSalePath(metadata);
  const charge = await payments.payment(id); // the provider may repeat what it has said before
  const open = own.read<OpenSale>(path);
  if (!open) return; // its customer has tried again meanwhile
  if (charge.amount_refunded === charge.amount) return own.remove(path);
  // It was made for another try of the form: an older server kept the first one, and a backup may know none.
  if (charge.amount !== open.amount) return returnCharge(context, charge);
  // What he has sent unpaid since has its place, and has had its stamps.
  const records = open.records.filter((record) => !copiesOf(own, open.kind, record.id, open.uid).length);
  const sale = { ...open, records };
  try {
    refuseSpent(context, sale);
    if (records.length < open.records.length) refuseCheap(context, { ...sale, tip: 0 });
    refuseTaken(context, sale);
    await keepFor(sale, () => finishSale(context, sale, charge));
  } catch (error) {
    // Its customer may have made it too large to be stored. Once the charge is noted nothing is open any more.
    const isHopeless = own.documents.get(path) && (error instanceof HttpError || isOver(context, path));
    if (!isHopeless) throw error;
    await returnCharge(context, charge);
  }
}
