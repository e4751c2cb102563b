import { BOOKABLE, itemsOf, readBookable } from '../../src/records/bookable';
import type { Booking } from '../../src/records/booking';
import { PRODUCT, type Product } from '../../src/records/product';
import { PRODUCT_OPTION, type ProductOption } from '../../src/records/product-option';
import { SHIPPING_METHOD, type ShippingMethod } from '../../src/records/shipping-method';
import { type CancelTerms, termsOf } from '../../src/rules/cancellation';
import { DAY } from '../../src/rules/duration';
import { same } from '../../src/rules/same';
import { storedNumber } from '../../src/rules/typed-number';
import type { Context, Records } from '../context';
import { idOf } from '../firestore/paths';
import { bookableAt } from '../jobs/bookings';
import type { Job } from '../jobs/job';
import { oneByOne } from '../turns';

/** What something is called and costs. */
interface Price {
  name: string;
  price: number;
  /** Of a bookable: which class, appointment or ticket it is. The bookable itself has a name alone. */
  item?: string;
}

/** What a product could be chosen with, and whether something of each category had to be. */
type Choice = Pick<Product, 'options' | 'mandatoryCategorySelect'>;

type Offer = Price | CancelTerms | Choice;

/** What has been offered under a path; what has no end still is. */
interface Offers {
  offers: (Offer & { until: Date | null })[];
}

/** So long somebody may pay the price at which he has chosen something, and cancel on the terms that he has read. */
const HONOURED = 30 * DAY;

const offersPath = (path: string) => `formerOffers/${path.replaceAll('/', '_')}`;

const productAt = (own: Records, path: string): Product | null => (path.startsWith(`${PRODUCT.path}/`) ? own.read<Product>(path) : null);

function priceOf(own: Records, path: string): Price | null {
  const product = productAt(own, path);
  if (product) return { name: product.title ?? '', price: storedNumber(product.basePrice) };
  const other = own.read<ProductOption | ShippingMethod>(path);
  return other && { name: other.name, price: storedNumber(other.price) };
}

function offersAt(own: Records, path: string): Offer[] {
  const bookable = path.startsWith(`${BOOKABLE.path}/`) ? bookableAt(own, idOf(path)) : null;
  if (bookable) {
    const items = [{ id: '', name: bookable.name, price: 0 }, ...itemsOf(bookable)];
    return [termsOf(bookable), ...items.map(({ id, name, price }) => ({ item: id, name: String(name), price: storedNumber(price) }))];
  }
  const product = productAt(own, path);
  const choice = product && { options: product.options ?? [], mandatoryCategorySelect: !!product.mandatoryCategorySelect };
  return [priceOf(own, path), choice].filter((offer) => offer !== null);
}

const textOf = (offer: Offer): string => JSON.stringify(Object.entries(offer).sort());

/** By path: what was offered for a moment only is noted too. */
const noteInTurn = oneByOne();

function note({ own, clock }: Context, path: string): Promise<void> {
  const now = clock.now();
  const offered = offersAt(own, path).map((offer) => ({ ...offer, until: null }));
  return noteInTurn(path, async () => {
    const before = own.read<Offers>(offersPath(path))?.offers ?? [];
    const still = new Set(offered.map(textOf));
    const prices = new Map(offered.flatMap((one) => ('price' in one ? [[one.item, one.price]] : [])));
    const hasOptions = [...before, ...offered].some((one) => 'options' in one && one.options.length); // they may make the whole price
    const mayBeFree = hasOptions || [PRODUCT_OPTION, SHIPPING_METHOD].some((kind) => path.startsWith(`${kind.path}/`));
    const mayBeSold = (one: Offer): boolean => {
      if (!('price' in one)) return true;
      if (one.item && !prices.has(one.item)) return false; // a class that is over
      return one.price > 0 || !prices.get(one.item) || mayBeFree; // before it had a price it was not ready
    };
    const former = before.filter((one) => !still.has(textOf(one)) && mayBeSold(one)).map((one) => ({ ...one, until: one.until ?? now }));
    const offers = [...former.filter((one) => isHonoured(one, now)), ...offered];
    if (!same(before, offers)) await own.replace(offersPath(path), { offers });
  });
}

/** Carts and bookings keep what they hold as it was when it was chosen, so the server remembers what was offered then. */
export const noteOffers: Job = {
  follows: [PRODUCT, PRODUCT_OPTION, SHIPPING_METHOD, BOOKABLE].map((kind) => `${kind.path}/{id}`),
  settle: (_, context, path) => note(context, path),
  see: (context, path) => void note(context, path).catch(() => {}), // it is tried again in its turn
};

const isHonoured = ({ until }: { until: Date | null }, now: Date): boolean => !until || +now - +until < HONOURED;

const honoured = (own: Records, path: string, now: Date): Offer[] =>
  (own.read<Offers>(offersPath(path))?.offers ?? []).filter((one) => isHonoured(one, now)).map(({ until: _, ...offer }) => offer);

/** What is asked for something in a cart: the price at which it was put in, if that was offered lately, else today's. Null for what had another name. */
export function honouredPrice(own: Records, path: string, offer: Price, now: Date): number | null {
  if (honoured(own, path, now).some((one) => same(one, offer))) return offer.price;
  const today = priceOf(own, path);
  return today && today.name === offer.name ? today.price : null; // a forged record may lack the name
}

/** How a product could be chosen lately. */
export const honouredChoices = (own: Records, path: string, now: Date): Choice[] =>
  honoured(own, path, now).flatMap((one) => ('options' in one ? one : []));

/** A bookable as somebody has chosen it: what he has booked is called and costs what it did, if that was offered lately. */
export function honouredBookable(own: Records, { bookableId, bookableName, bookableItem, bookableItemId }: Booking, now: Date) {
  const bookable = bookableAt(own, bookableId);
  const item = bookable && itemsOf(bookable).find(({ id }) => id === bookableItemId);
  const offers = honoured(own, `${BOOKABLE.path}/${bookableId}`, now);
  const pricesOf = (id: string, name: string | null) =>
    offers.flatMap((one) => ('price' in one && one.item === id && one.name === name ? one.price : []));
  if (bookable && pricesOf('', bookableName).length) bookable.name = String(bookableName);
  const prices = item ? pricesOf(item.id, bookableItem.name) : [];
  if (item && prices.length) Object.assign(item, { name: bookableItem.name, price: Math.min(...prices) });
  return bookable;
}

/** The terms on which a booking can be cancelled: those that it names, if they were offered lately, else today's. */
export function honouredTerms(own: Records, { bookableId, bookable }: Partial<Booking>, now: Date): CancelTerms | null {
  const named = termsOf(readBookable(bookable ?? {}));
  if (honoured(own, `${BOOKABLE.path}/${bookableId}`, now).some((one) => same(one, named))) return named;
  const today = bookableAt(own, bookableId);
  return today && termsOf(today);
}
