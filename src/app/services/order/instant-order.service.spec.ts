import { TestBed } from '@angular/core/testing';

import { blankStatus, CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { blankDiscountCode } from '../../../records/discount-code';
import { LOCATION } from '../../../records/location';
import type { CardPayment } from '../../../records/cloud-routes';
import { type CartItem, cartPath, type CartProduct, ORDERS, type Order } from '../../../records/order';
import { PRODUCT } from '../../../records/product';
import { newLine } from '../../../rules/cart';
import { type Options, setScene, settled } from '../../testing';
import { AuthService } from '../auth/auth.service';
import { SignInService } from '../firebase/sign-in.service';
import { CardWalletService } from '../payment/card-wallet.service';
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
  const charges: CardPayment[] = [];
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
        '/charges/': (body: CardPayment) => {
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
  const shown = (orders: readonly Order[]) =>
    orders.map(({ cart, price, paid }) => ({ cart: cart.map(({ product: { id }, quantity }) => [id, quantity]), price, paid }));
  const sold = shown(charges.flatMap(({ sale }) => sale.records as Order[])); // the server stores them with their payment
  return { ...scene, charges, sold, orders: shown(scene.database.readList<Order>(ORDERS)) };
}

test('pays the one product with the first card, whatever else was in the cart', async () => {
  const { charges, sold, orders, went } = await buy(store());
  expect(charges).toMatchObject([{ amount: 2300, sourceId: 'card_1' }]);
  expect([sold, orders]).toEqual([[{ cart: [['mat', 2]], price: 23, paid: false }], []]);
  expect([TestBed.inject(OrderService).cart, went]).toEqual([[], ['/thanks?mode=product']]);
});

test('asks nobody for a card whose own has not arrived yet', async () => {
  const asked = vi.spyOn(CardWalletService.prototype, 'openCardWallet');
  const { charges } = await buy(store(), { cloud: { '/customer/': () => ({ sources: { data: [card] } }) } }, []);
  expect([charges, asked.mock.calls]).toMatchObject([[{ sourceId: 'card_1' }], []]);
});

test('sends an order unpaid where the store allows both and the customer wants it', async () => {
  const { charges, orders } = await buy(store({ allowedUnpaidOrderingGroups: ['all'] }), { answers: { Purchase: 'Send' } });
  expect([charges, orders]).toEqual([[], [{ cart: [['mat', 2]], price: 23, paid: false }]]);
});

test('orders without a card what a code has made free, and does not deny it when the answer is lost', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const free = { ...blankDiscountCode(), autoApply: true, onlyProduct: 'mat', onlyGroup: 'all', percentage: 100 };
  const { charges, orders, said } = await buy(store({ discountCodes: [free] }), {}, []);
  expect([charges, orders]).toEqual([[], [{ cart: [['mat', 2]], price: 0, paid: false }]]);
  vi.spyOn(TestBed.inject(OrderService), 'place').mockRejectedValueOnce(Object.assign(new Error(), { code: 'unavailable' }));
  await TestBed.inject(InstantOrderService).offer(product('mat', 11.5), 2);
  expect(said.at(-1)).toContain('may have been sent all the same');
});

const soldOut = ({ cart }: { cart: CartItem[] }) => cart.map((line) => ({ ...line, valid: false, verified: false }));

test.each<[string, object, Options, object[], string]>([
  ['no card', store(), {}, [], 'Not Purchased: No cards on account. Add a card to purchase. You have not been charged.'],
  ['no order status', store({ orderStatus: [] }), {}, [card], 'Could not complete order.'],
  ['no stock', store(), { cloud: { '/product/inventory': soldOut } }, [card], 'Someone beat you to it!'],
  ['a refused card', store(), { cloud: { '/charges/': () => Promise.reject(new Error('Declined.')) } }, [card], 'Not Purchased: Declined.'],
  ['nobody signed in', store(), { user: null }, [card], 'You must create an account or login to access this feature.'],
])('with %s there is no order, and the customer knows why', async (_, settings, options, cards, told) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { charges, orders, said } = await buy(settings, options, cards);
  expect([charges, orders]).toEqual([[], []]);
  expect(said.join()).toContain(told);
});

test('no card is charged once another account than that of the order is in use', async () => {
  vi.spyOn(CardWalletService.prototype, 'openCardWallet').mockImplementation(async () => {
    await TestBed.inject(SignInService).signOut();
    Object.assign(TestBed.inject(AuthService), { myPaymentSources: [card] });
  });
  const { charges, said } = await buy(store(), {}, []);
  expect([charges, said.join()]).toEqual([[], expect.stringContaining('Somebody else has signed in.')]);
});

test('whoever tries again after a lost answer pays for the same order, also when he has no connection at first', async () => {
  const once = vi.spyOn(Charges.prototype, 'once').mockRejectedValueOnce(new Unanswered(true));
  const { database, said } = await buy(store());
  expect(said.join()).toContain('you will not be charged twice');
  vi.spyOn(TestBed.inject(OrderService), 'resetCart').mockRejectedValueOnce(new Error('No connection.'));
  for (let again = 0; again < 2; again++) await TestBed.inject(InstantOrderService).offer(product('mat', 11.5), 2);
  await settled();
  const [first, ...others] = once.mock.calls.map(([{ paidFor }]) => paidFor);
  expect([others, database.readList(ORDERS)]).toEqual([[first], []]);
});
