import { BOOKABLE, type Bookable, readBookable } from '../../src/records/bookable';
import { PRODUCT, type Product } from '../../src/records/product';
import { PRODUCT_OPTION, type ProductOption } from '../../src/records/product-option';
import { SHIPPING_METHOD, type ShippingMethod } from '../../src/records/shipping-method';
import { type CancelTerms, termsOf } from '../../src/rules/cancellation';
import { DAY } from '../../src/rules/duration';
import { same } from '../../src/rules/same';
import { storedNumber } from '../../src/rules/typed-number';
import type { Records } from '../context';
import type { Job } from '../jobs/job';

/** What is in a cart costs what it is called and priced there. */
interface Price {
  name: string;
  price: number;
}

/** What has been offered under an id; the last one still is, unless it has an end. */
interface Offers {
  offers: ((Price | CancelTerms) & { until: Date | null })[];
}

/** So long somebody may pay the price at which he has put something into his cart, and cancel on the terms that he has read. */
const HONOURED = 30 * DAY;

const offersPath = (path: string) => `formerOffers/${path.replaceAll('/', '_')}`;

function priceOf(own: Records, path: string): Price | null {
  const product = path.startsWith(`${PRODUCT.path}/`) ? own.read<Product>(path) : null;
  if (product) return { name: product.title ?? '', price: storedNumber(product.basePrice) };
  const other = own.read<ProductOption | ShippingMethod>(path);
  return other && { name: other.name, price: storedNumber(other.price) };
}

function termsAt(own: Records, path: string): CancelTerms | null {
  const bookable = own.read<Bookable>(path);
  return bookable && termsOf(readBookable(bookable));
}

/** Carts and bookings keep what they hold as it was when it was chosen, so the server remembers what was offered then. */
export const noteOffers: Job = {
  follows: [PRODUCT, PRODUCT_OPTION, SHIPPING_METHOD, BOOKABLE].map((kind) => `${kind.path}/{id}`),
  async settle(_, { own, clock }, path) {
    const offer = path.startsWith(`${BOOKABLE.path}/`) ? termsAt(own, path) : priceOf(own, path);
    const before = own.read<Offers>(offersPath(path))?.offers ?? [];
    const last = before.find(({ until }) => !until);
    if (same(last, offer ? { ...offer, until: null } : undefined)) return;
    const now = clock.now();
    const isPriced = path.startsWith(`${PRODUCT.path}/`) && offer && 'price' in offer && offer.price > 0;
    const former = before
      .filter((one) => !isPriced || ('price' in one && one.price > 0)) // without a price it was not ready
      .map((one) => ({ ...one, until: one.until ?? now }))
      .filter(({ until }) => +now - +until < HONOURED);
    await own.replace(offersPath(path), { offers: [...former, ...(offer ? [{ ...offer, until: null }] : [])] });
  },
};

function isHonoured(own: Records, path: string, offer: Price | CancelTerms, now: Date): boolean {
  const { offers } = own.read<Offers>(offersPath(path)) ?? { offers: [] };
  return offers.some(({ until, ...one }) => same(one, offer) && (!until || +now - +until < HONOURED));
}

/** What is asked for something in a cart: the price at which it was put in, if that was offered lately, else today's. Null for what had another name. */
export function honouredPrice(own: Records, path: string, offer: Price, now: Date): number | null {
  if (isHonoured(own, path, offer, now)) return offer.price;
  const today = priceOf(own, path);
  return today && today.name === offer.name ? today.price : null; // a forged record may lack the name
}

/** The terms on which a booking can be cancelled: those that it names, if they were offered lately, else today's. */
export function honouredTerms(own: Records, { bookableId, bookable }: { bookableId?: string | null; bookable?: Bookable }, now: Date) {
  const path = `${BOOKABLE.path}/${bookableId}`;
  const named = termsOf(readBookable(bookable ?? {}));
  return isHonoured(own, path, named, now) ? named : termsAt(own, path);
}
