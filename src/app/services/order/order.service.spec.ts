import { TestBed } from '@angular/core/testing';

import { CHECKOUT_SETTINGS, type CheckoutSettings } from '../../../records/checkout-settings';
import { blankDiscountCode, type DiscountCode } from '../../../records/discount-code';
import { LOCATION } from '../../../records/location';
import { cartPath, type CartItem, type CartProduct, type Order } from '../../../records/order';
import type { CardSource } from '../../../records/payment';
import { PRODUCT } from '../../../records/product';
import { PRODUCT_OPTION } from '../../../records/product-option';
import { blankUser, membershipsPath, userPath } from '../../../records/user';
import { USER_GROUP } from '../../../records/user-group';
import { type Options, setScene, settled, type Stored } from '../../testing';
import { SignInService } from '../firebase/sign-in.service';
import { ShippingService } from '../shipping/shipping.service';
import { OrderService } from './order.service';

const product = (id: string, price: number, more: Partial<CartProduct> = {}): CartProduct => ({
  ...PRODUCT.blank(),
  id,
  title: id,
  price,
  ...more,
  options: more.options ?? [],
});
const option = (id: string) => ({ ...PRODUCT_OPTION.blank(), id, name: id, active: true });
const code = (more: Partial<DiscountCode>): DiscountCode => ({ ...blankDiscountCode(), ...more });
  '/product/inventory': ({ cart }: { cart: CartItem[] }) => cart.map((line) => ({ ...line, valid: true, verified: true })),
};

async function open(stored: Stored = {}, options: Options = {}) {
  const scene = await setScene(stored, options);
  const order = TestBed.inject(OrderService);
  await settled();
  const lines = () => order.cart.map(({ product: { title }, quantity, price }) => [title, quantity, price]);
  return { ...scene, order, lines };
}

test.each([null, 'anna'])('merges equal lines and keeps others apart for %s', async (user) => {
  const { order, lines } = await open({}, { user });
  await order.addToOrder(product('mat', 30));
  await order.addToOrder(product('mat', 30), 2);
  await order.addToOrder(product('mat', 35, { options: [option('long')] }));
  expect([lines().sort(), order.total]).toEqual([
    [
      ['mat', 1, 35],
      ['mat', 3, 90],
    ],
    125,
  ]);
  for (const line of order.cart) order.removeFromOrder(line);
  await settled();
  expect([order.cart, order.total]).toEqual([[], 0]);
});

const card: CardSource = { id: 'card_1', object: 'card', brand: 'Visa', last4: '4242', exp_month: 4, exp_year: 2030 };
const declined = () => {
  throw new Error('Your card was declined.');
};

test.each([
  ['both copies are marked', () => ({ id: 'ch_1' }), ['orders/1', 'users/anna/orders/1'], []],
  ['one copy is gone', () => ({ id: 'ch_1' }), ['users/anna/orders/1'], ['Error: Your order has not been marked as paid.']],
  ['the card is declined', declined, ['orders/1', 'users/anna/orders/1'], ['Payment Error: Your card was declined.']],
])('pays a stored order by card: %s', async (_, charge, copies, told) => {
  const stored = {
    [userPath('anna')]: { activeLocation: 'north' },
    [`${LOCATION.path}/north`]: { currency: 'aud' },
    ...Object.fromEntries(copies.map((path) => [path, { paid: false }])),
  };
  const { database, said } = await setScene(stored, { cloud: { '/charges/': charge } });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await TestBed.inject(OrderService).payStored('1', { card, price: 19.99, inappFeesApplied: 0.3, tip: 2 });
  const paid = charge !== declined;
  for (const path of copies)
    expect(database.read(path)).toMatchObject(paid ? { paid, price: 19.99, chargeId: 'ch_1', tipIncluded: 2 } : { paid });
  expect(said).toEqual(told);
});

test('a visitor takes the cart along into the account, and nobody else gets it', async () => {
  const { order, lines, database, world } = await open(
    {
      [userPath('ben')]: blankUser('ben', 'ben@quellon.test', new Date(0)),
      [`${cartPath('ben')}/1`]: { product: product('towel', 5), quantity: 1, price: 5 },
    },
    { user: null },
  );
  world.passwords.set('ben@quellon.test', 'x');
  await order.addToOrder(product('mat', 30));
  const signIn = TestBed.inject(SignInService);
  await signIn.signIn('ben@quellon.test', 'x');
  await settled();
  expect(lines().sort()).toEqual([
    ['mat', 1, 30],
    ['towel', 1, 5],
  ]);
  order.orderNotes = 'Ring twice.';
  order.activeDiscountCode = code({});
  await signIn.signOut();
  await settled();
  expect([order.cart, order.orderNotes, order.activeDiscountCode]).toEqual([[], null, null]);
  expect(database.readList(cartPath('ben'))).toHaveLength(2);
});
