import { TestBed } from '@angular/core/testing';

import { blankStatus, CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { LOCATION } from '../../../records/location';
import { type CartItem, cartPath, type CartProduct, ORDERS, type Order } from '../../../records/order';
import { PRODUCT } from '../../../records/product';
import { newLine } from '../../../rules/cart';
import { type Options, setScene, settled } from '../../testing';
import { AuthService } from '../auth/auth.service';
import { Charges, Unanswered } from '../payment/charges.service';
import { InstantOrderService } from './instant-order.service';
import { OrderService } from './order.service';

const product = (id: string, price: number): CartProduct => ({ ...PRODUCT.blank(), id, title: id, price, options: [] });
const card = { id: 'card_1', object: 'card', brand: 'Visa', last4: '4242', exp_month: 1, exp_year: 2030 };
const verified = ({ cart }: { cart: CartItem[] }) => cart.map((line) => ({ ...line, valid: true, verified: true }));
const store = (more = {}) => ({
  ...CHECKOUT_SETTINGS.blank(),
  orderStatus: [{ ...blankStatus(), name: 'received' }],
  allowedPaidOrderingGroups: ['all'],
  ...more,
});

/** Buys two mats while a towel lies in the cart; answers what was charged and ordered. */
async function buy(settings: object, options: Options = {}, cards: object[] = [card]) {
  const charges: unknown[] = [];
  const scene = await setScene(
    {
      [CHECKOUT_SETTINGS.path]: settings,
      [`${LOCATION.path}/north`]: { ...LOCATION.blank(), id: 'north' },
      [`${cartPath('anna')}/old`]: newLine(product('towel', 5), 1),
    },
    {
      ...options,
      cloud: {
        '/product/inventory': verified,
        '/charges/': (body: object) => {
          charges.push(body);
          return { id: 'ch_1', paid: true };
        },
        ...options.cloud,
      },
    },
  );
  Object.assign(TestBed.inject(AuthService), { myPaymentSources: cards });
  await TestBed.inject(InstantOrderService).offer(product('mat', 11.5), 2);
  await settled();
  const orders = scene.database.readList<Order>(ORDERS).map(({ cart, price, paid, paymentType, chargeId }) => ({
    cart: cart.map(({ product: { id }, quantity }) => [id, quantity]),
    price,
    paid,
    paymentType,
    chargeId,
  }));
  return { ...scene, charges, orders, cart: scene.database.readList<CartItem>(cartPath('anna')) };
}

test('pays the one product with the first card, whatever else was in the cart', async () => {
  const { charges, orders, cart, went } = await buy(store());
  expect(charges).toMatchObject([{ amount: 2300, sourceId: 'card_1' }]);
  expect(orders).toEqual([{ cart: [['mat', 2]], price: 23, paid: true, paymentType: 'stripe', chargeId: 'ch_1' }]);
  expect([cart, went]).toEqual([[], ['/thanks?mode=product']]);
});

test('sends an order unpaid where the store allows both and the customer wants it', async () => {
  const { charges, orders } = await buy(store({ allowedUnpaidOrderingGroups: ['all'] }), { answers: { Purchase: 'Send' } });
  expect([charges, orders]).toEqual([[], [{ cart: [['mat', 2]], price: 23, paid: false, paymentType: null, chargeId: null }]]);
});

const soldOut = ({ cart }: { cart: CartItem[] }) => cart.map((line) => ({ ...line, valid: false, verified: false }));
const thenSoldOut = () => {
  let asked = 0;
  return (body: { cart: CartItem[] }) => (asked++ ? soldOut : verified)(body);
};

test.each<[string, object, Options, object[], number, string]>([
  ['no card', store(), {}, [], 0, 'Not Purchased: No cards on account. Add a card to purchase. You have not been charged.'],
  ['no order status', store({ orderStatus: [] }), {}, [card], 0, 'Could not complete order.'],
  ['no stock', store(), { cloud: { '/product/inventory': soldOut } }, [card], 0, 'Someone beat you to it!'],
  [
    'a refused card',
    store(),
    { cloud: { '/charges/': () => Promise.reject(new Error('Declined.')) } },
    [card],
    0,
    'Not Purchased: Declined.',
  ],
  [
    'the last one sold meanwhile',
    store(),
    { cloud: { '/product/inventory': thenSoldOut() } },
    [card],
    1,
    'Your card has been charged (payment ch_1)',
  ],
  ['nobody signed in', store(), { user: null }, [card], 0, 'You must create an account or login to access this feature.'],
])('with %s there is no order, and the customer knows whether he has paid', async (_, settings, options, cards, charged, told) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { charges, orders, said } = await buy(settings, options, cards);
  expect([charges.length, orders]).toEqual([charged, []]);
  expect(said.join()).toContain(told);
});

test('whoever tries again after a lost answer pays for the same order, also when he has no connection at first', async () => {
  const once = vi.spyOn(Charges.prototype, 'once').mockRejectedValueOnce(new Unanswered(true));
  const { database, said } = await buy(store());
  expect(said.join()).toContain('you will not be charged twice');
  vi.spyOn(TestBed.inject(OrderService), 'resetCart').mockRejectedValueOnce(new Error('No connection.'));
  for (let again = 0; again < 2; again++) await TestBed.inject(InstantOrderService).offer(product('mat', 11.5), 2);
  await settled();
  const [first, second] = once.mock.calls.map(([{ paidFor }]) => paidFor);
  expect([second, database.readList<Order>(ORDERS).length]).toEqual([first, 1]);
});
