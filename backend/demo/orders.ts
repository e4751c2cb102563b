import { CHECKOUT_SETTINGS, type CheckoutSettings } from '../../src/records/checkout-settings';
import { LOCATION, type LocationRecord } from '../../src/records/location';
import { blankShippingAddress, customerOrdersPath, ORDERS, ORDERS_ARCHIVE, shippingAddressesPath } from '../../src/records/order';
import { PRODUCT, type Product } from '../../src/records/product';
import { PRODUCT_OPTION, type ProductOption } from '../../src/records/product-option';
import { SHIPPING_METHOD, type ShippingMethod } from '../../src/records/shipping-method';
import { userPath, type UserRecord } from '../../src/records/user';
import { newLine } from '../../src/rules/cart';
import { DAY } from '../../src/rules/duration';
import { orderedCopy } from '../../src/rules/price';
import { newOrder } from '../../src/rules/purchase';
import { pickupAddress } from '../../src/rules/shipping';
import { cartTotals } from '../../src/rules/totals';
import type { DemoContext, Seed } from './seed';

type Line = [product: string, quantity: number, ...options: string[]];

/** What was bought, how many days ago, and where the order stands; paid ones name how. Older ones are in the archive. */
export interface Sale {
  days: number;
  status: string;
  paid?: string;
  notes?: string;
  lines: Line[];
}

const SALES: Sale[] = [
  {
    days: 0.1,
    status: 'received',
    lines: [
      ['shake', 2, 'vanilla'],
      ['towels', 1],
    ],
    notes: 'I pick it up after the evening class.',
  },
  { days: 0.9, status: 'packed', paid: 'cash', lines: [['mat', 1, 'long']] },
  {
    days: 2,
    status: 'ready',
    paid: 'eftpos',
    lines: [
      ['bottle', 1],
      ['bands', 1],
    ],
  },
  { days: 9, status: 'ready', paid: 'cash', lines: [['pass', 1]] },
  {
    days: 23,
    status: 'ready',
    paid: 'eftpos',
    lines: [
      ['roller', 1],
      ['shake', 1, 'cocoa', 'oat'],
    ],
  },
];

const ADDRESSES = {
  home: { recipientName: 'Mia Torres', streetAddress: '14 Albion Street', city: 'Brunswick', postcode: '3056', default: true },
  work: { recipientName: 'Mia Torres', co: 'Harbour & Finch', streetAddress: '220 Swan Street', city: 'Richmond', postcode: '3121' },
};

/** Orders come about as in the app: by the same rules, stored for staff and for the customer. */
export async function addOrders({ own, clock }: DemoContext, uid: string, sales: readonly Sale[], name: string): Promise<void> {
  const read = <T extends object>(path: string) => own.read<T>(path) as T;
  const customer = read<UserRecord>(userPath(uid));
  const location = read<LocationRecord>(`${LOCATION.path}/${customer.activeLocation}`);
  const settings = read<CheckoutSettings>(CHECKOUT_SETTINGS.path);
  const shipping = { method: read<ShippingMethod>(`${SHIPPING_METHOD.path}/pickup`), address: pickupAddress(customer, location) };
  const ago = (days: number) => new Date(clock.now().getTime() - days * DAY);

  await own.batch((batch) =>
    sales.forEach(({ days, status, paid, notes, lines }, index) => {
      const cart = lines.map(([product, quantity, ...options]) => {
        const chosen = options.map((option) => ({ ...read<ProductOption>(`${PRODUCT_OPTION.path}/${option}`), active: true }));
        return newLine(orderedCopy(read<Product>(`${PRODUCT.path}/${product}`), chosen), quantity);
      });
      const totals = cartTotals(cart, null, shipping.method);
      const payment = {
        status,
        price: totals.total,
        paid: !!paid,
        paymentType: paid ?? null,
        chargeId: null,
        inappFeesApplied: null,
        tipIncluded: null,
      };
      const order = newOrder(
        customer,
        { cart, totals, code: null, shipping, notes: notes ?? null },
        payment,
        settings,
        location,
        ago(days),
      );
      const id = `${name}-${index}`;
      batch.replace(`${customerOrdersPath(uid)}/${id}`, { ...order, id });
      batch.replace(`${days > 7 ? ORDERS_ARCHIVE : ORDERS}/${id}`, { ...order, id });
    }),
  );
  await own.update(userPath(uid), { lastPurchase: ago(sales[0].days) });
}

export const seedOrders: Seed = async (context) => {
  const addresses = shippingAddressesPath('demo-customer');
  for (const [id, address] of Object.entries(ADDRESSES))
    await context.own.replace(`${addresses}/${id}`, { ...blankShippingAddress(), country: 'Australia', ...address, id });
  await addOrders(context, 'demo-customer', SALES, 'demo');
};
