import { PRODUCT, type Product } from '../src/records/product';
import { PRODUCT_OPTION, type ProductOption } from '../src/records/product-option';
import { SHIPPING_METHOD, type ShippingMethod } from '../src/records/shipping-method';
import { DAY } from '../src/rules/duration';
import { storedNumber } from '../src/rules/typed-number';
import type { Records } from './context';
import type { Job } from './jobs/job';

interface Offer {
  name: string;
  price: number;
}

/** What has been offered under an id; the last one still is, unless it has an end. */
interface Offers {
  offers: (Offer & { until: Date | null })[];
}

/** So long somebody may pay the price at which he has put something into his cart. */
const HONOURED = 30 * DAY;

const offersPath = (path: string) => `formerOffers/${path.replaceAll('/', '_')}`;

function offerOf(own: Records, path: string): Offer | null {
  const product = path.startsWith(`${PRODUCT.path}/`) ? own.read<Product>(path) : null;
  if (product) return { name: product.title ?? '', price: storedNumber(product.basePrice) };
  const other = own.read<ProductOption | ShippingMethod>(path);
  return other && { name: other.name, price: storedNumber(other.price) };
}

/** A cart keeps its products as they were when they were put in, so the server remembers what they were called and cost. */
export const noteOffers: Job = {
  follows: [PRODUCT, PRODUCT_OPTION, SHIPPING_METHOD].map((kind) => `${kind.path}/{id}`),
  async settle(_, { own, clock }, path) {
    const offer = offerOf(own, path);
    const before = own.read<Offers>(offersPath(path))?.offers ?? [];
    const last = before.find(({ until }) => !until);
    if (last?.name === offer?.name && last?.price === offer?.price) return;
    const now = clock.now();
    const former = before
      .filter(({ until, price }) => until || price > 0 || !path.startsWith(`${PRODUCT.path}/`)) // a product without a price was not ready
      .map((one) => ({ ...one, until: one.until ?? now }))
      .filter(({ until }) => +now - +until < HONOURED);
    await own.replace(offersPath(path), { offers: [...former, ...(offer ? [{ ...offer, until: null }] : [])] });
  },
};

/** What is asked for something in a cart: the price at which it was put in, if that was offered lately, else today's. Null for what had another name. */
export function honouredPrice(own: Records, path: string, { name, price }: Offer, now: Date): number | null {
  const today = offerOf(own, path);
  const { offers } = own.read<Offers>(offersPath(path)) ?? { offers: [] };
  const isHonoured = offers.some((one) => one.name === name && one.price === price && (!one.until || +now - +one.until < HONOURED));
  if (isHonoured) return price;
  return today && today.name === name ? today.price : null; // a forged record may lack the name
}
