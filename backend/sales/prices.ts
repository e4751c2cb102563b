import { type Booking, BOOKINGS } from '../../src/records/booking';
import { CHECKOUT_SETTINGS, type CheckoutSettings } from '../../src/records/checkout-settings';
import { completed } from '../../src/records/kind';
import { LOCATION, type LocationRecord } from '../../src/records/location';
import type { Order } from '../../src/records/order';
import { PRODUCT, type Product } from '../../src/records/product';
import { PRODUCT_OPTION, type ProductOption } from '../../src/records/product-option';
import { REWARD_PROGRAM, type RewardProgram } from '../../src/records/reward-program';
import { SHIPPING_METHOD, type ShippingMethod } from '../../src/records/shipping-method';
import type { Stored } from '../../src/records/stored';
import { userPath, type UserRecord } from '../../src/records/user';
import { askedForBooking, askedForOrder, type Store } from '../../src/rules/asked-price';
import { isBooking } from '../../src/rules/booking';
import type { CancelTerms } from '../../src/rules/cancellation';
import { needsShipping } from '../../src/rules/checkout';
import { HOUR } from '../../src/rules/duration';
import { servingLocation } from '../../src/rules/locations';
import { cents, sum } from '../../src/rules/money';
import { missingCategories, optionsOf } from '../../src/rules/options';
import { orderedCopy } from '../../src/rules/price';
import { isOrder } from '../../src/rules/purchase';
import { offeredMethods } from '../../src/rules/shipping';
import { withFees } from '../../src/rules/totals';
import { storedNumber } from '../../src/rules/typed-number';
import type { Context, Records } from '../context';
import { HttpError } from '../http';
import { isCalledOff } from '../jobs/bookings';
import type { Job } from '../jobs/job';
import { type Judged, mark, marksOf } from '../jobs/marks';
import { isMember } from '../segments';
import { honouredBookable, honouredChoices, honouredPrice, honouredTerms } from './former-offers';
import { claimOf } from './results';
import { copiesOf, createdAt, hadOrdered, type Kind, type OpenSale, SOLD, type Sold, storedOf } from './sold';

const readSettings = (own: Records): CheckoutSettings =>
  completed(CHECKOUT_SETTINGS.blank(), own.read<CheckoutSettings>(CHECKOUT_SETTINGS.path));

function storeFor({ own, clock }: Context, kind: Kind, record: Sold, uid: string): Store {
  const now = clock.now();
  // His device notes a purchase before it is paid.
  const since = record.time ?? record.sentAt ?? now;
  const noted = own.read<UserRecord>(userPath(uid))?.lastPurchase ?? null;
  const lastPurchase = hadOrdered(own, kind, record, uid) ? new Date(0) : noted && noted < since ? noted : null;
  const inGroup = (id: string) => id === 'all' || isMember(own, uid, id);
  const priceOf = (path: string, { id }: Stored, name: string, price: unknown) =>
    honouredPrice(own, `${path}/${id}`, { name, price: storedNumber(price) }, now);
  return {
    codes: readSettings(own).discountCodes,
    programs: own.readList<RewardProgram>(REWARD_PROGRAM.path),
    customer: { uid, lastPurchase, inGroup },
    now: new Date(+now - HOUR), // a code may end while its customer pays, and his clock may be slow
    product(copy) {
      const stored = own.read<Product>(`${PRODUCT.path}/${copy.id}`);
      const basePrice = priceOf(PRODUCT.path, copy, copy.title, copy.basePrice);
      const prices = copy.options.map((option) => priceOf(PRODUCT_OPTION.path, option, option.name, option.price));
      const chosen = copy.options.map(({ id }) => String(id));
      const isTwice = new Set(chosen).size < prices.length;
      if (!stored || basePrice === null || prices.includes(null) || isTwice) return null;
      // Without any options what they make the price of would cost nothing.
      const former = basePrice || chosen.length ? honouredChoices(own, `${PRODUCT.path}/${copy.id}`, now) : [];
      const choices = [stored, ...former.filter(({ options }) => chosen.every((id) => options.includes(id)))];
      const library = [...own.readList<ProductOption>(PRODUCT_OPTION.path), ...copy.options]; // some are deleted
      if (!choices.some((rules) => !missingCategories(optionsOf(rules.options ?? [], library), chosen, rules).length)) return null;
      const offered = choices.flatMap((rules) => rules.options ?? []);
      const options = copy.options.map((option, place) => {
        const price = storedNumber(prices[place]);
        // One that makes another product cheaper does not do so here.
        return { ...option, price: offered.includes(String(option.id)) ? price : Math.max(price, 0) };
      });
      return orderedCopy({ ...stored, basePrice }, options);
    },
    shipping(chosen) {
      const stored = own.read<ShippingMethod>(`${SHIPPING_METHOD.path}/${chosen.id}`);
      const price = priceOf(SHIPPING_METHOD.path, chosen, chosen.name, chosen.price);
      const [method = null] = stored && price !== null ? offeredMethods([{ ...stored, price }], inGroup) : [];
      return method;
    },
    bookable: (booking) => honouredBookable(own, booking, now),
  };
}

/** Lines of a cart and options in them. Each is looked up, and a customer's device may have written thousands. */
const MOST_THINGS = 500;
const isShort = ({ cart }: Order): boolean => cart.length + cart.flatMap(({ product }) => product.options).length <= MOST_THINGS;

/** A product that is sold at once, past the checkout, costs no card fees and is not delivered. */
const isInstant = (own: Records, { cart }: Partial<Order>): boolean =>
  cart?.length === 1 && own.read<Product>(`${PRODUCT.path}/${cart[0].product.id}`)?.instantPurchase === true;

const isDelivered = (own: Records, order: Order): boolean =>
  !needsShipping(readSettings(own), { method: order.shippingMethod, address: order.shippingAddress }) || isInstant(own, order);

/** What the store asks at this moment for what a customer's device has written. Null for what it does not offer like that. */
function asked(context: Context, kind: Kind, record: Sold, uid: string): number | null {
  const store = storeFor(context, kind, record, uid);
  if (kind === 'booking') return isBooking(record as Booking) ? askedForBooking(record as Booking, store) : null;
  const order = record as Order;
  return isOrder(order) && isShort(order) && isDelivered(context.own, order) ? askedForOrder(order, store) : null;
}

/** What was found of a booking as it reached the desk. Its customer may write another one under its id once it has gone, but no archive. */
function foundOf(own: Records, id: string): Judged | undefined {
  const path = `${BOOKINGS}/${id}`;
  const judged = marksOf(own, path)?.judged;
  return (createdAt(own, path) || judged?.created) === judged?.created ? judged : undefined;
}

/** Who books unpaid may pay weeks later: what he owes, and on what terms he can cancel, is worked out once, when his booking reaches the desk. */
export const judgeBookings: Job = {
  follows: [`${BOOKINGS}/{id}`],
  async settle({ id }, context, path) {
    const { own, clock } = context;
    const booking = own.read<Sold>(path);
    if (!booking?.uid || foundOf(own, id)) return;
    const price = priceFor(context, 'booking', booking.uid, id);
    const judged = { created: createdAt(own, path), price, terms: honouredTerms(own, booking, clock.now()) };
    await own.batch((batch) => mark(batch, path, { judged }));
  },
};

/** What a customer has to pay at least, without fees and tip; null for what is not offered. `unsaved` is a record that is stored with its payment. */
export function priceFor(context: Context, kind: Kind, uid: string, id: string, unsaved?: Sold): number | null {
  const { own, clock } = context;
  const [path] = copiesOf(own, kind, id, uid);
  const record = path ? { ...(own.read(path) as Sold), id } : unsaved; // an archive calls it otherwise
  if (!record || path?.startsWith(SOLD[kind].own(uid))) return null; // what no desk knows is still his to change
  if (kind === 'booking') {
    const [booking, now] = [record as Booking, clock.now()];
    // What has taken place is owed, also when its class has been cleared away since.
    if (isBooking(booking) && booking.startTime && booking.startTime > now && isCalledOff(own, booking, now)) return null;
    const found = foundOf(own, id);
    if (found) return found.price;
  }
  // At the counter the price is the staff's word, which the access rules leave to them.
  const isBelieved = path?.startsWith(BOOKINGS) && record.mode === 'pos';
  return isBelieved ? storedNumber(record.bookableItem?.price) : asked(context, kind, record, uid);
}

/** The same of all that is paid together. */
function pricesOf(context: Context, { kind, uid, ids, records }: OpenSale): (number | null)[] {
  const unsavedWith = (id: string) => records.find((record) => record.id === id);
  return ids.map((id) => priceFor(context, kind, uid, id, unsavedWith(id)));
}

/**
 * By these prices several share their payment. They are those that the customer has read: the store may ask less, since it honours what it has asked
 * lately. His device has written them, so what the store asks counts when one of them is below that, or all are more than he pays.
 */
export function paidPrices(context: Context, sale: OpenSale): (number | null)[] {
  const { kind, uid, ids, records, amount } = sale;
  const asked = pricesOf(context, sale);
  const sold = [...storedOf(context.own, kind, ids, uid), ...records];
  const read = ids.map((id) => storedNumber(sold.find((one) => one.id === id)?.bookableItem?.price));
  const isCredible = read.every((price, place) => price >= storedNumber(asked[place])) && cents(sum(read)) <= amount;
  return isCredible ? read : asked;
}

/** Fails for a discount whose stamps are gone: their customer may have spent them on something else. */
export function refuseSpent({ own }: Context, { uid, records }: OpenSale): void {
  const unsaved = records as Booking[];
  if (unsaved.some(({ rewardProgramActive }) => rewardProgramActive) && !claimOf(own, uid, unsaved))
    throw new HttpError(409, 'Your discount can no longer be used. Please check the price and try again.');
}

/** Fails for less than the store asks, fees and tip included. */
export function refuseCheap(context: Context, sale: OpenSale): void {
  const { own } = context;
  const { kind, records, amount, tip } = sale;
  refuseSpent(context, sale);
  const prices = pricesOf(context, sale);
  const advice = records.length ? 'Please choose it again.' : 'Please ask our staff.'; // what has been sent is on their desk
  if (prices.includes(null)) throw new HttpError(409, `This is not offered like that any more. ${advice}`);
  const isBare = kind === 'product' && records.length > 0 && isInstant(own, records[0]);
  const fees = isBare ? CHECKOUT_SETTINGS.blank() : readSettings(own);
  const least = withFees(sum(prices), fees, tip).total;
  if (!(amount >= cents(least))) throw new HttpError(400, `This costs more by now: $${least}. ${advice}`);
}

/** What was promised for the case that a customer cancels; null for an order. */
export const promisedTerms = (own: Records, sold: Sold, now: Date): CancelTerms | null =>
  sold.bookableId ? (foundOf(own, sold.id)?.terms ?? honouredTerms(own, sold, now)) : null;

/** What is bought at a location that is gone is another one's. */
export function currencyAt(own: Records, bought: string | null): string {
  const locations = own.readList<LocationRecord>(LOCATION.path);
  const serving = servingLocation(locations, bought);
  const location = locations.find(({ id }) => id === serving);
  if (!location) throw new HttpError(400, 'Your location could not be found.');
  return location.currency;
}
