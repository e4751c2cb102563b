import { TestBed } from '@angular/core/testing';

import { blankStatus, CHECKOUT_SETTINGS, type CheckoutSettings } from '../../../records/checkout-settings';
import { blankDiscountCode, type DiscountCode } from '../../../records/discount-code';
import { LOCATION } from '../../../records/location';
import { blankShippingAddress, cartPath, type CartItem, type CartProduct, type Order } from '../../../records/order';
import type { CardSource } from '../../../records/payment';
import { PRODUCT } from '../../../records/product';
import { PRODUCT_OPTION } from '../../../records/product-option';
import { REWARD_PROGRAM, rewardCountsPath } from '../../../records/reward-program';
import { SHIPPING_METHOD } from '../../../records/shipping-method';
import { blankUser, membershipsPath, userPath, type UserRecord } from '../../../records/user';
import { USER_GROUP } from '../../../records/user-group';
import { newLine } from '../../../rules/cart';
import { type Options, setScene, settled, type Stored } from '../../testing';
import { Database, OWN_SOURCE } from '../database/database.service';
import { SignInService } from '../firebase/sign-in.service';
import type { ChosenPayment } from '../payment/payment.service';
import { ShippingService } from '../shipping/shipping.service';
import { CardOrderService } from './card-order.service';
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
const shop = (more: Partial<CheckoutSettings> = {}) => ({ [CHECKOUT_SETTINGS.path]: { ...CHECKOUT_SETTINGS.blank(), ...more } });
/** Every line can be supplied, unless its product is named here. */
const stock = (...gone: string[]) => ({
  '/product/inventory': ({ cart }: { cart: CartItem[] }) =>
    cart.map((line) => {
      const available = !gone.includes(line.product.id as string);
      return { ...line, valid: available, verified: available };
    }),
});

const north = { [`${LOCATION.path}/north`]: LOCATION.blank() };

async function open(stored: Stored = {}, options: Options = {}) {
  const scene = await setScene({ ...north, ...stored }, options);
  const order = TestBed.inject(OrderService);
  await settled();
  const lines = () => order.cart.map(({ product: { title }, quantity, price }) => [title, quantity, price]);
  return { ...scene, order, lines };
}

const payByCard = (payment: ChosenPayment) => TestBed.inject(CardOrderService).orderAndPay(payment);

test.each([null, 'anna'])('merges equal lines and keeps others apart for %s', async (user) => {
  const { order, lines } = await open({}, { user });
  await order.addToOrder(product('mat', 30));
  await Promise.all([1, 2].map(() => order.addToOrder(product('mat', 30)))); // before the stored cart follows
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
const loseConnection = () => {
  vi.spyOn(TestBed.inject(Database), 'read').mockRejectedValueOnce(new Error('The client is offline.'));
  return { id: 'ch_1' };
};
const unpaid = 'Your order has been sent, but has not been marked as paid.';

test.each([
  ['both copies are marked', () => ({ id: 'ch_1' }), ['orders/1', 'users/anna/orders/1'], []],
  ['the connection is lost after the charge', loseConnection, ['orders/1', 'users/anna/orders/1'], []],
  ['one copy is gone', () => ({ id: 'ch_1' }), ['users/anna/orders/1'], ['Error: Your order has not been marked as paid.']],
  ['the card is declined', declined, ['orders/1', 'users/anna/orders/1'], [`Payment Error: Your card was declined.<br><br>${unpaid}`]],
])('pays a stored order by card: %s', async (_, charge, copies, told) => {
  const stored = {
    [userPath('anna')]: { activeLocation: 'north' },
    [`${LOCATION.path}/north`]: { currency: 'aud' },
    ...Object.fromEntries(copies.map((path) => [path, { paid: false }])),
  };
  const paidFor: unknown[] = [];
  const charges = (body: { paidFor?: string }) => {
    paidFor.push(body.paidFor);
    return charge();
  };
  const { database, said } = await setScene(stored, { cloud: { '/charges/': charges } });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await TestBed.inject(CardOrderService).payStored('1', { card, price: 19.99, inappFeesApplied: 0.3, tip: 2 });
  expect(paidFor).toEqual(['1']); // by which a second try finds the first
  const paid = charge !== declined;
  for (const path of copies)
    expect(database.read(path)).toMatchObject(paid ? { paid, price: 19.99, chargeId: 'ch_1', tipIncluded: 2 } : { paid });
  expect(said).toEqual(told);
});

test('tells nobody that his order is unpaid who has paid it at the counter meanwhile', async () => {
  const charge = async () => {
    await database.update('users/anna/orders/1', { paid: true });
    throw new Error('This has been paid.');
  };
  const stored = {
    [userPath('anna')]: { activeLocation: 'north' },
    [`${LOCATION.path}/north`]: { currency: 'aud' },
    'users/anna/orders/1': {},
  };
  const { database, said } = await setScene(stored, { cloud: { '/charges/': charge } });
  await TestBed.inject(CardOrderService).payStored('1', { card, price: 19.99, inappFeesApplied: 0, tip: 0 });
  expect(said).toEqual(['Payment Error: This has been paid.']);
});

test('a visitor takes the cart along into the account, and nobody else gets it', async () => {
  const { order, lines, database, world } = await open(
    {
      [userPath('ben')]: blankUser('ben', 'ben@quellon.test', new Date(0)),
      [`${cartPath('ben')}/1`]: newLine(product('towel', 5), 1),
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

test('a code that applies by itself is stored with its line and follows the quantity; typed ones and claims go with the next change', async () => {
  const codes = [code({ name: 'Members', autoApply: true, onlyProduct: 'mat', onlyGroup: 'all', percentage: 10 })];
  const { order, lines, said, database } = await open(shop({ discountCodes: codes }));
  await order.addToOrder(product('mat', 30));
  expect([lines(), said]).toEqual([[['mat', 1, 27]], ['discount code members auto applied.']]);
  await order.changeQuantity(order.cart[0], 3);
  expect(lines()).toEqual([['mat', 3, 81]]);
  order.removeProductDiscountCode(order.cart[0]);
  expect(lines()).toEqual([['mat', 3, 90]]);
  order.activeDiscountCode = code({ percentage: 50 });
  await order.addToOrder(product('towel', 5.5));
  expect([lines().sort(), order.total, said[1]]).toEqual([
    [
      ['mat', 3, 81],
      ['towel', 1, 5.5],
    ],
    86.5,
    'Removed activate order discount code. You can re-add if your discount code is compatible with this product.',
  ]);
  const towel = () => order.cart.find((line) => line.product.id === 'towel') as CartItem;
  order.addProductDiscountCode(towel(), code({ type: 'fixed', fixedDiscount: 2 }));
  expect([towel().price, order.total]).toEqual([3.5, 84.5]);
  await order.addToOrder(product('towel', 5.5));
  expect([towel().price, database.read<CartItem>(`${cartPath('anna')}/${towel().id}`)?.price]).toEqual([11, 11]);
});

test('a code that somebody has deleted or used up since it was typed is not granted', async () => {
  const [once, gone] = [
    code({ code: 'ONCE', percentage: 10, firstPurchase: true }),
    code({ code: 'GONE', onlyProduct: 'mat', percentage: 50 }),
  ];
  const { order, database } = await open(shop({ discountCodes: [once] }), { cloud: stock() });
  const create = () => order.createOrder(order.user as UserRecord, 'received', order.total, false, null, null, 0, 0);
  await order.addToOrder(product('mat', 30));
  order.addProductDiscountCode(order.cart[0], gone);
  await expect(create()).rejects.toThrow('cart');
  order.activeDiscountCode = once;
  await database.update(userPath('anna'), { lastPurchase: new Date() });
  await settled();
  await expect(create()).rejects.toThrow('cart');
  await create();
  expect(database.readList<Order>('orders')).toMatchObject([{ price: 30, discountCode: null }]);
});

const points = { ...REWARD_PROGRAM.blank(), name: 'points', rewardProgramAssetConfigs: [] as object[] };
const rule = { earnerAssetType: 'product', claimerAssetType: 'product', selectedAssetId: 'mat', claimDiscount: 50, claimCost: 4, earns: 2 };

test('a purchase is written for both sides and brings stamps, claims and groups', async () => {
  const spring = code({ code: 'SPRING', percentage: 10 });
  const orderStatus = [{ ...blankStatus(), name: 'received' }];
  const stored = {
    ...shop({ orderStatus, onStatusPurchaseNotification: ['staff-north'], discountCodes: [spring] }),
    [userPath('anna')]: { activeLocation: 'north' },
    [`${LOCATION.path}/north`]: { ...LOCATION.blank(), name: 'north', taxRate: 15 },
    [`${REWARD_PROGRAM.path}/points`]: {
      ...points,
      rewardProgramAssetConfigs: [
        { ...rule, type: 'claimer' },
        { ...rule, type: 'earner', selectedAssetId: 'towel' },
      ],
    },
    [rewardCountsPath('anna')]: { points: 9 },
    [`${USER_GROUP.path}/members`]: { ...USER_GROUP.blank(), name: 'members' },
  };
  const { order, database, went } = await open(stored, { cloud: stock() });
  await order.addToOrder(product('mat', 30, { gst: 'inclusive', addToGroup: ['members', 'staff'] }), 2);
  await order.addToOrder(
    product('towel', 5, { gst: 'notApplicable', rewardPrograms: ['points'], rewardStamps: 1, onPurchaseRoute: '/home' }),
    3,
  );
  const mat = order.cart.find((line) => line.product.id === 'mat') as CartItem;
  expect(mat.rewardEligible).toBe('points');
  order.applyRewardToCartItem(mat);
  order.activeDiscountCode = spring; // worth nothing beside a claim
  order.orderNotes = 'Ring twice.';
  order.calculateTotal();
  const id = await order.createOrder(order.user as UserRecord, 'received', order.total, false, null, null, 0, 0);
  await settled();
  const written = database.read<Order>(`orders/${id}`) as Order;
  expect(written).toMatchObject({
    ...{ uid: 'anna', status: 'received', price: 45, paid: false, paidAt: null, discountApplied: 0, notes: 'Ring twice.' },
    ...{ location: 'north', notifyOn: ['staff-north'], taxIncluded: 3 },
  });
  expect(written.cart.map(({ price, tax }) => [price, tax]).sort()).toEqual([
    [15, 0],
    [30, 4.5],
  ]);
  expect(database.read(`users/anna/orders/${id}`)).toEqual(written);
  // 9, less 4 for each of two mats, 2 and 1 for each of three towels
  expect(database.read(rewardCountsPath('anna'))).toMatchObject({ points: 10 });
  expect(database.readList(membershipsPath('anna')).map((group) => group.id)).toEqual(['members']);
  expect(order.user?.lastPurchase).toBeInstanceOf(Date);
  expect([order.cart, order.total, order.activeDiscountCode, order.orderNotes, went]).toEqual([[], 0, null, 'Ring twice.', ['/home']]);
});

test('staff enter an order for a guest, whose order is stored once and brings nothing', async () => {
  const { order, database } = await open({}, { cloud: stock(), roles: ['staff'] });
  await order.addToOrder(product('mat', 30));
  const id = await order.createOrder({ uid: null, email: 'guest@quellon.test' }, 'received', 30, true, 'cash', null, 0, 0);
  await settled();
  expect(database.read<Order>(`orders/${id}`)).toMatchObject({ uid: null, paid: true, paymentType: 'cash', email: 'guest@quellon.test' });
  expect([database.readList('users/anna/orders'), order.user?.lastPurchase, order.cart]).toEqual([[], null, []]);
});

const error = 'Could not complete order. Please contact support.';
test.each([
  ['sold out', stock('mat'), '1/2 items in your cart have now sold out.', ['towel']],
  ['unchecked', {}, `Error: An unidentified error occurred verifying that we have available stock. ${error}`, ['mat', 'towel']],
  ['no status', stock(), `Error: An unidentified error occurred. ${error}`, ['mat', 'towel']],
  ['no location', stock(), `Error: An unidentified error occurred. ${error}`, ['mat', 'towel']],
])('writes nothing when it is refused, and says why: %s', async (refusal, cloud, told, left) => {
  const orderStatus = refusal === 'no status' ? [] : [{ ...blankStatus(), name: 'received' }];
  const { order, lines, said, database } = await open(shop({ orderStatus }), { cloud, answers: { Inventory: 'Remove Unavailable' } });
  if (refusal === 'no location') await database.remove(Object.keys(north)[0]);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await order.addToOrder(product('mat', 30));
  await order.addToOrder(product('towel', 5));
  const closes = await payByCard({ card, price: 35, inappFeesApplied: 0, tip: 0 });
  await settled();
  expect([closes, database.readList('orders')]).toEqual([refusal === 'sold out', []]);
  expect(said.join()).toContain(told);
  expect(
    lines()
      .map(([title]) => title)
      .sort(),
  ).toEqual(left);
});

test('a cart that is ordered twice at once makes one order, and its card is charged once', async () => {
  const charges: object[] = [];
  const charge = (body: object) => {
    charges.push(body);
    return { id: 'ch_1' };
  };
  const stored = { ...shop({ orderStatus: [{ ...blankStatus(), name: 'received' }] }), [`${LOCATION.path}/north`]: { currency: 'aud' } };
  const { order, database } = await open(stored, { cloud: { ...stock(), '/charges/': charge } });
  await order.addToOrder(product('mat', 30));
  const payment = { card, price: 32.5, inappFeesApplied: 0.5, tip: 2 };
  const created = vi.spyOn(order, 'place');
  await Promise.all([payByCard(payment), payByCard(payment)]);
  await settled();
  expect(created.mock.calls[0][0]).toMatchObject({ paid: false, price: 30, inappFeesApplied: 0 }); // due without the fees of a card
  expect(charges).toMatchObject([{ amount: 3250, currency: 'aud' }]);
  expect(database.readList('orders')).toMatchObject([{ paid: true, price: 32.5, paymentType: 'stripe', chargeId: 'ch_1', tipIncluded: 2 }]);
});

test.each([
  ['is written', []],
  ['may be missing', ['but your order may have been sent all the same.']],
])('without any answer the order is looked for before anybody hears of a failure: it %s', async (outcome, told) => {
  const { order, said, database } = await open(shop({ orderStatus: [{ ...blankStatus(), name: 'received' }] }), { cloud: stock() });
  await order.addToOrder(product('mat', 30));
  const source = TestBed.inject(OWN_SOURCE);
  const run = source.transaction;
  source.transaction = async (work) => {
    if (outcome === 'is written') await run(work);
    throw Object.assign(new Error('No connection.'), { code: 'unavailable' });
  };
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const placed = order
    .createOrder(order.user!, 'received', 30, false, null, null, 0, 0)
    .catch((error: unknown) => order.handleOrderError(error));
  await settled();
  await vi.advanceTimersByTimeAsync(4000);
  await placed;
  vi.useRealTimers();
  expect(database.readList('orders')).toHaveLength(told.length ? 0 : 1);
  expect(said).toEqual(told.map((text) => expect.stringContaining(text) as string));
});

test.each<[string, number, (database: Database, cart: CartItem[]) => Promise<void>]>([
  ['a cart', 1, (database, cart) => database.remove(`${cartPath('anna')}/${cart[0].id}`)],
  ['a claim', 2, (database) => database.update(rewardCountsPath('anna'), { points: 3 })],
])('%s that another window has used up meanwhile is not ordered again', async (_what, left, useUp) => {
  const cloud: Options['cloud'] = {};
  const stored = {
    ...shop({ orderStatus: [{ ...blankStatus(), name: 'received' }] }),
    [`${REWARD_PROGRAM.path}/points`]: { ...points, rewardProgramAssetConfigs: [{ ...rule, type: 'claimer' }] },
    [rewardCountsPath('anna')]: { points: 4 },
  };
  const { order, database, said } = await open(stored, { cloud });
  await order.addToOrder(product('mat', 30));
  await order.addToOrder(product('towel', 5));
  order.applyRewardToCartItem(order.cart.find(({ rewardEligible }) => rewardEligible) as CartItem);
  cloud['/product/inventory'] = async (body: { cart: CartItem[] }) => {
    await useUp(TestBed.inject(Database), order.cart);
    return stock()['/product/inventory'](body);
  };
  expect(await payByCard({ card, price: 20, inappFeesApplied: 0, tip: 0 })).toBe(true);
  await settled();
  expect([database.readList('orders'), order.cart.length, order.total > 0]).toEqual([[], left, true]);
  expect(said).toEqual(['Your cart has changed. Please check it and try again.']);
});

test('who may order, and whether shipping is asked for', async () => {
  const { order, database } = await open(
    shop({ requireShippingSelection: true, allowedPaidOrderingGroups: ['all'], allowedUnpaidOrderingGroups: ['members'] }),
  );
  const gates = () => [order.showPay(), order.showSend(), order.showShippingSelector()];
  expect(gates()).toEqual([false, false, true]);
  const shipping = TestBed.inject(ShippingService);
  const choose = () => {
    shipping.selectedShippingMethod = SHIPPING_METHOD.blank();
    shipping.selectedShippingAddress = blankShippingAddress();
  };
  choose();
  expect(gates()).toEqual([true, false, false]);
  for (const activeLocation of ['north', 'south']) await database.update(userPath('anna'), { activeLocation }).then(settled);
  expect(gates()).toEqual([false, false, true]); // what was chosen for one location is not meant for the other
  choose();
  await TestBed.inject(SignInService).signOut();
  await settled();
  expect(gates()).toEqual([false, false, false]);
});
