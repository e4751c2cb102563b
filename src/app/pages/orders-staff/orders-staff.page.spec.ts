import { TestBed } from '@angular/core/testing';

import { blankStatus, CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { blankOrder, type CartItem, type Order } from '../../../records/order';
import { blankStaffDisplay, type StaffDisplayRecord } from '../../../records/staff-display';
import { OWN_SOURCE } from '../../services/database/database.service';
import { type Options, settled, showPage } from '../../testing';
import { OrdersStaffPageModule } from './orders-staff.module';
import { OrdersStaffPage } from './orders-staff.page';

const status = (name: string) => ({ ...blankStatus(), name });
const settings = { ...CHECKOUT_SETTINGS.blank(), orderStatus: ['new', 'packed', 'ready'].map(status), instorePaymentMethods: ['cash'] };

const order = (id: string, more: Partial<Order> = {}) => {
  const record = { ...blankOrder(new Date(0)), id, uid: 'bo', location: 'north', status: 'new', price: 20, ...more };
  return { [`orders/${id}`]: record, ...(record.uid && { [`users/${record.uid}/orders/${id}`]: record }) };
};

const open = async (orders: object, options: Options = {}) => {
  const staff = {
    'users/anna': { activeLocation: 'north' },
    'staffDisplay/north': blankStaffDisplay(),
    [CHECKOUT_SETTINGS.path]: settings,
  };
  const scene = await showPage(OrdersStaffPageModule, OrdersStaffPage, {}, { ...staff, ...orders }, { roles: ['staff'], ...options });
  const stored = (path: string) => scene.database.read<Order>(path);
  const listed = (id: string) => scene.page.desk.records?.find((record) => record.id === id) as Order;
  return { ...scene, stored, listed };
};

test("lists the location's orders, newest first, and tells how many stand at each status", async () => {
  const { page, database } = await open({
    ...order('old'),
    ...order('young', { time: new Date(5), status: 'ready' }),
    ...order('elsewhere', { location: 'south' }),
  });
  expect(page.desk.records?.map(({ id }) => id)).toEqual(['young', 'old']);
  expect(database.read<StaffDisplayRecord>('staffDisplay/north')?.orderStatus).toEqual([1, 0, 1]);
});

test.each<[what: string, forged: object]>([
  ['a line that is none', { cart: [null] }],
  ['no list of lines', { cart: 5 }],
  ['names that are no text', { firstName: 7, lastName: { of: 'bo' }, photo: [null] }],
  ['an option without a name', { cart: [{ product: { title: 'mat', options: [{ active: true }] }, quantity: 1 }] }],
])('an order that no app of ours wrote does not keep the others from the desk: %s', async (_, forged) => {
  const { text } = await open({ ...order('a', { firstName: 'bo' }), ...order('b', { time: new Date(5), ...forged }) });
  expect(text()).toMatch(/Bo.*\$20 due/);
});

test('an order of a thousand lines takes no more room than its first few', async () => {
  const line = { product: { title: 'mat', options: [{ name: 'Blue', active: true }] }, quantity: 1 } as unknown as CartItem;
  const { text } = await open(order('a', { cart: Array.from({ length: 1000 }, () => line) }));
  expect(text()).toContain('-blueand 995 more');
});

test('an order that a colleague has just moved does not go on by the press that was meant for its former step', async () => {
  const { page, stored, listed, database } = await open(order('a', { status: 'packed' }));
  await database.update('orders/a', { status: 'ready' });
  await settled();
  await page.desk.advance(listed('a'));
  expect(stored('orders/a')?.status).toBe('ready');
});

test('an order goes on through its statuses on both copies, and from the last one into the archive', async () => {
  const { page, stored, listed, database } = await open({ ...order('a', { status: 'packed' }) });
  const { setTimeout: wait } = globalThis;
  let forget = () => {};
  // Only the time of a double click stands still: on a busy machine the database waits too.
  const waiting = vi.spyOn(globalThis, 'setTimeout').mockImplementation(((work: () => void, time?: number) => {
    if (time !== 600) return wait(work, time);
    forget = work;
    return 0;
  }) as typeof setTimeout);
  await page.desk.advance(listed('a'));
  await settled();
  await page.desk.advance(listed('a')); // a double click
  expect([stored('orders/a')?.status, stored('users/bo/orders/a')?.status]).toEqual(['ready', 'ready']);
  waiting.mockRestore();
  forget();
  const shown = listed('a');
  await database.update('orders/a', { price: 25 }); // by somebody else, a moment before
  await Promise.all([page.desk.advance(shown), page.desk.archiveOne(shown)]); // two people at two desks
  expect(stored('orders/a')).toBeNull();
  expect(database.readList<Order>('ordersArchive').map(({ status, price }) => [status, price])).toEqual([['ready', 25]]);
  expect(stored('users/bo/orders/a')?.status).toBe('ready');
});

test('archives what meets the ticked conditions', async () => {
  const orders = { ...order('paid', { status: 'ready', paid: true }), ...order('due', { status: 'ready' }), ...order('new') };
  const { page, database } = await open(orders, { answers: { 'Archive All': ['ready and paid'] } });
  await page.archiveAll();
  await settled();
  expect(database.readList<Order>('orders').map(({ id }) => id)).toEqual(['due', 'new']);
  expect(page.desk.records?.map(({ id }) => id).sort()).toEqual(['due', 'new']);
});

test.each([
  ['the ticked condition', 'ready', null],
  ['the status that is shown', 'all:danger', 'ready'],
])('what a colleague reopens while it is archived stays, since it no longer meets %s', async (_, ticked, shown) => {
  const orders = { ...order('reopened', { status: 'ready' }), ...order('done', { status: 'ready' }) };
  const { page, database } = await open(orders, { answers: { 'Archive All': [ticked] } });
  if (shown) page.desk.filterByStatus(shown);
  await settled();
  const source = TestBed.inject(OWN_SOURCE);
  const transaction = source.transaction.bind(source);
  vi.spyOn(source, 'transaction').mockImplementation((work) =>
    transaction(async (running) => {
      const answer = await work(running);
      await database.update('orders/reopened', { status: 'new' });
      return answer;
    }),
  );
  await page.archiveAll();
  expect(database.readList<Order>('orders').map(({ id }) => id)).toEqual(['reopened']);
  expect(database.readList<Order>('ordersArchive')).toHaveLength(1);
});

test('records a payment in the store, also for a guest', async () => {
  const { page, stored, listed } = await open({ ...order('a', { uid: null }) }, { answers: { Payment: 'cash' } });
  await page.selectPaymentMethod(listed('a'));
  expect(stored('orders/a')).toMatchObject({ paid: true, paymentType: 'cash', paidAt: expect.any(Date) as Date });
});

test.each<[what: string, method: string, card: object | null, paid: object]>([
  ['in cash', 'cash', null, { price: 20 }],
  [
    'by the saved card, with its fees',
    'stripe',
    { price: 21, inappFeesApplied: 1, tip: 0 },
    { price: 21, inappFeesApplied: 1, tipIncluded: 0, chargeId: 'ch_1' },
  ],
])('an unpaid order is paid %s', async (_, method, card, paid) => {
  const answers = { Payment: method, CheckoutPaymentConfirmPage: { role: 'successful', data: { ...card, charge: { id: 'ch_1' } } } };
  const { page, stored, listed, said, database, text, element, world } = await open(order('a'), { answers });
  const offered = () => text() && Array.from(element.querySelectorAll('ion-item-option'), ({ title }) => title);
  expect(text()).toContain('unpaid : $20 due');
  expect(offered()).toContain('Take payment');
  const shown = listed('a');
  await page.selectPaymentMethod(shown);
  expect(world.opened.map(({ inputs }) => inputs['amount'])).toEqual(card ? [20] : []);
  const expected = { ...paid, paid: true, paymentType: method };
  expect([stored('orders/a'), stored('users/bo/orders/a')]).toMatchObject([expected, expected]);
  await settled();
  expect(offered()).not.toContain('Take payment');
  if (!card) return;
  for (const copy of ['orders/a', 'users/bo/orders/a']) await database.remove(copy);
  await page.selectPaymentMethod(shown);
  expect(said.at(-1)).toBe('Error: Your order has not been marked as paid.');
});

test.each([
  ['the whole order', { action: 'Full Amount', typed: {} }, [435], 4.35],
  ['a typed part', { action: 'Refund Inputted Value', typed: { refundAmount: '1.10' } }, [110], 1.1],
  ['never more than was paid', { action: 'Refund Inputted Value', typed: { refundAmount: '20' } }, [435], 4.35],
  ['nothing for an empty field', { action: 'Refund Inputted Value', typed: { refundAmount: '' } }, [], 0],
])('refunds %s', async (_, Refund, sent, refundedAmount) => {
  const refunds: unknown[] = [];
  const cloud = { '/charges/refund': (body: unknown) => void refunds.push(Reflect.get(body as object, 'refundAmount')) };
  const paid = { price: 4.35, paid: true, paymentType: 'stripe', chargeId: 'ch_1' };
  const { page, stored, listed } = await open(order('a', paid), { answers: { Refund }, cloud });
  await page.promptRefundAmount(listed('a'));
  expect(refunds).toEqual(sent);
  expect(stored('orders/a')).toMatchObject({ refundedAmount, status: 'new' });
  expect(stored('users/bo/orders/a')).toMatchObject({ refundedAmount, status: refundedAmount ? 'refunded' : 'new' });
});

test('asks again for what is no amount', async () => {
  const typed = ['abc', '-3', '$5'];
  const answers = {
    get Refund() {
      return { action: 'Refund Inputted Value', typed: { refundAmount: typed.shift() } };
    },
  };
  const { page, stored, listed, said } = await open(order('a', { paid: true, paymentType: 'cash' }), { answers });
  await page.promptRefundAmount(listed('a'));
  expect(stored('orders/a')?.refundedAmount).toBe(5);
  expect(said).toEqual(['Refund', 'Refund', 'Refund', 'Refunded']);
});

test('a refused refund records nothing and says why', async () => {
  const cloud = {
    '/charges/refund': () => {
      throw new Error('This charge was refunded already.');
    },
  };
  const answers = { Refund: { action: 'Full Amount', typed: {} } };
  const paid = { paid: true, paymentType: 'stripe', chargeId: 'ch_1' };
  const { page, stored, listed, said } = await open(order('a', paid), { answers, cloud });
  await page.promptRefundAmount(listed('a'));
  expect(stored('orders/a')?.refundedAmount).toBe(0);
  expect(said.join()).toContain('Error');
});

test('money moves once when two people press on what both still see', async () => {
  const refunds: unknown[] = [];
  const cloud = { '/charges/refund': (body: unknown) => void refunds.push(body) };
  const answers = { Refund: { action: 'Refund Inputted Value', typed: { refundAmount: '5' } }, Payment: 'cash' };
  const orders = { ...order('card', { paid: true, paymentType: 'stripe', chargeId: 'ch_1' }), ...order('due') };
  const { page, stored, listed, said, world } = await open(orders, { answers, cloud });
  const [card, due] = [listed('card'), listed('due')];
  await page.promptRefundAmount(card);
  await page.selectPaymentMethod(due);
  world.answers['Payment'] = 'eftpos';
  await page.promptRefundAmount(card);
  await page.selectPaymentMethod(due);
  world.answers['Payment'] = 'stripe';
  await page.selectPaymentMethod(due);
  const check = world.opened[0].inputs['check'] as () => Promise<void>; // the payment sheet asks before it charges
  await expect(check()).rejects.toThrow('Somebody else');
  expect([refunds.length, stored('orders/card')?.refundedAmount, stored('orders/due')?.paymentType]).toEqual([1, 5, 'cash']);
  expect(said.filter((text) => text.startsWith('Error: Somebody else'))).toHaveLength(2);
});
