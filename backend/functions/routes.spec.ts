import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { BOOKINGS } from '../../src/records/booking';
import { CLOUD_ROUTES, type CloudOperation } from '../../src/records/cloud-routes';
import { LOCATION } from '../../src/records/location';
import { LOCAL_CARDS, type CardSource, type ChargeRecord, type PaymentCustomer } from '../../src/records/payment';
import { PRODUCT } from '../../src/records/product';
import { blankTracker } from '../../src/records/inventory';
import { blankUser, membershipsPath, roleMembership, userPath, type Role, type UserRecord } from '../../src/records/user';
import { leaderboardPath } from '../../src/records/reward-program';
import { newPlan, SUBSCRIBABLE } from '../../src/records/subscribable';
import { SUBSCRIPTIONS } from '../../src/records/subscription';
import type { Accounts, Context, Message } from '../context';
import { openDocuments } from '../firestore/documents';
import { records } from '../firestore/records';
import { openStandIn } from '../payments/stand-in';
import { functionAreas, PREFIX } from './route';
import { ROUTES } from './routes';

const now = new Date('2027-03-01T09:00:00Z');
const days = (count: number) => new Date(now.getTime() + count * 24 * 3600 * 1000);

/** A business with customers ann and ben, staff sam and manager max; a token is its user's id. */
async function business() {
  const own = records(openDocuments('test'));
  const clock = { now: () => now };
  const payments = openStandIn(records(openDocuments('payments')), clock);
  const sent: Omit<Message, 'at'>[] = [];
  const active = new Map<string, Date>();
  const passwords: (string | null)[] = [];
  const accounts: Partial<Accounts> = {
    find: (email) => own.readList<UserRecord>('users', { where: [['email', '==', email]] })[0] ?? null,
    create: async ({ email, password }) => {
      passwords.push(password);
      await own.replace(userPath('new'), blankUser('new', email, now));
      return 'new';
    },
    remove: async () => {},
    lastActive: (uid) => active.get(uid) ?? null,
  };
  const context = {
    own,
    clock,
    payments,
    accounts,
    outbox: { send: (message: Omit<Message, 'at'>) => sent.push(message) },
    address: '',
  } as unknown as Context;
  for (const uid of ['ann', 'ben', 'sam', 'max']) await own.replace(userPath(uid), blankUser(uid, `${uid}@example.com`, now));
  const role = (uid: string, held: Role) => own.replace(`${membershipsPath(uid)}/${held}`, roleMembership(held));
  await role('sam', 'staff');
  await role('max', 'manager');
  await role('ben', 'developer');

  const areas = [...functionAreas(ROUTES, context, (uid) => (uid === 'forged' ? null : { uid, token: {} })), ...payments.areas()];
  const server = createServer((request, response) => {
    const url = new URL(request.url!, 'http://local');
    const [, handle] = areas.find(([prefix]) => url.pathname.startsWith(prefix))!;
    void handle(request, response, url);
  });
  await new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready));
  open.push(() => server.close());
  context.address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;

  /** Answers the body, or the status and message of a refusal. */
  async function call<Answer = unknown>(uid: string | null, operation: CloudOperation, body: object = {}): Promise<Answer> {
    const { method, path } = CLOUD_ROUTES[operation];
    const response = await fetch(context.address + PREFIX + path, {
      method,
      headers: uid ? { Authorization: `Bearer ${uid}` } : {},
      body: method === 'GET' ? undefined : JSON.stringify(body),
    });
    const answer = (await response.json()) as { message: string };
    return (response.ok ? answer : `${response.status} ${answer.message}`) as Answer;
  }
  /** Types a card in the browser and saves it. */
  async function addCard(uid: string, number = '4242424242424242'): Promise<CardSource> {
    await call(uid, 'createCustomer');
    const typed = { number, month: '4', year: '30', cvc: '123' };
    const answer = await fetch(`${context.address}/functions${LOCAL_CARDS}`, { method: 'POST', body: JSON.stringify(typed) });
    const { id } = (await answer.json()) as { id: string };
    await call(uid, 'attachSource', { sourceId: id, userId: 'somebody else' });
    return (await call<PaymentCustomer>(uid, 'getCustomer')).sources.data[0];
  }
  return { own, context, call, addCard, sent, active, passwords };
}

const open: (() => void)[] = [];
afterEach(() => open.splice(0).forEach((close) => close()));

it('serves each operation only to those it is for', async () => {
  const { call } = await business();
  const statuses = async (operation: CloudOperation) => {
    const answers = await Promise.all([null, 'forged', 'ben', 'sam', 'max'].map((uid) => call(uid, operation)));
    return answers.map((answer) => (/^40[13] /.test(String(answer)) ? 'refused' : 'served')).join(' ');
  };
  const served = {
    anybody: 'served served served served served',
    user: 'refused refused served served served',
    staff: 'refused refused refused served served',
    developer: 'refused refused refused refused refused', // ben is one, but no longer works here
  };
  for (const operation of Object.keys(CLOUD_ROUTES) as CloudOperation[])
    expect([operation, await statuses(operation)]).toEqual([operation, served[CLOUD_ROUTES[operation].caller]]);
  expect(Object.keys(CLOUD_ROUTES)).toHaveLength(38);
});

it('charges the caller, whoever the request names', async () => {
  const { call, addCard, own } = await business();
  const source = await addCard('ann');
  expect(own.read<UserRecord>(userPath('ann'))?.stripeCustomerId).toMatch(/^cus_/);
  expect(await call('ben', 'getCustomer')).toBe('404 There is no card on this account.');
  await addCard('ben', '4000000000000341');
  await own.replace(`${LOCATION.path}/north`, { ...LOCATION.blank(), currency: 'nzd' });

  // At the counter the price is the staff's word.
  for (const [id, uid] of ['ann', 'ben', 'ann', 'ann'].entries())
    await own.replace(`${BOOKINGS}/${id}`, { uid, mode: 'pos', bookableItem: { price: 19.99 } });
  const meta = { type: 'booking', location: 'north', uid: 'ben' };
  const payment = { amount: 1999, currency: 'aud', sourceId: source.id, meta, paidFor: '0' };
  expect(await call('ben', 'chargeSource', { ...payment, paidFor: '1' })).toBe('404 There is no such card.');
  const charge = await call<ChargeRecord>('ann', 'chargeSource', payment);
  expect(charge).toMatchObject({ amount: 1999, currency: 'nzd', paid: true, metadata: { ...meta, uid: 'ann' } });
  const byStaff = { ...payment, paidFor: '2', uid: 'ann', amount: 500 };
  expect(await call('sam', 'chargeSubordinateSource', byStaff)).toMatchObject({ amount: 500 });
  expect(await call('ann', 'chargeSource', { ...payment, paidFor: '3', amount: 1999.5 })).toMatch(/^400 The amount/);

  expect(await call('sam', 'refundCharge', { chargeId: charge.id, refundAmount: 2000 })).toMatch(/^400 Only \$19.99/);
  expect(await call('sam', 'refundCharge', { chargeId: charge.id, refundAmount: 1999 })).toEqual({});
  const mine = await call<{ data: ChargeRecord[] }>('ann', 'listCustomerCharges');
  expect(mine.data.map(({ amount_refunded }) => amount_refunded).sort()).toEqual([0, 1999]);
  expect(await call('ben', 'listCustomerCharges')).toMatchObject({ data: [] });
  expect(await call('ben', 'detachSource', { sourceId: source.id })).toMatch(/^404 /);
});

it('bills a plan once, and lets a subscription be changed by its own customer and by staff', async () => {
  const { call, addCard, own } = await business();
  await addCard('ann');
  await addCard('ben');
  const { id: productid } = await call<{ id: string }>('sam', 'createProduct', { name: 'gold' });
  const plan = { productid, currency: 'aud', interval: 'month', amount: 3000, nickname: 'gold month 30' };
  const [planId, dearer, foreign] = await Promise.all(
    [3000, 5000, 100].map(async (amount) => (await call<{ id: string }>('sam', 'addProductPricingPlan', { ...plan, amount })).id),
  );
  const plans = [planId, dearer].map((stripePlanId) => newPlan({ stripePlanId }));
  await own.replace(`${SUBSCRIBABLE.path}/gold`, { ...SUBSCRIBABLE.blank(), plans });
  await own.replace(`${SUBSCRIBABLE.path}/silver`, { ...SUBSCRIBABLE.blank(), stripePlanId: foreign });
  const customerId = own.read<UserRecord>(userPath('ann'))?.stripeCustomerId;
  expect(await call('ben', 'subscribeToPlan', { customerId, planId })).toMatch(/^403 /);
  const { id: subscriptionId } = await call<{ id: string }>('ann', 'subscribeToPlan', { customerId, planId });
  await own.remove(`${SUBSCRIPTIONS}/${subscriptionId}`);
  expect(await call('ann', 'subscribeToPlan', { planId })).toEqual({ id: subscriptionId }); // it was billed and not stored
  expect(await call('ann', 'subscribeToPlan', { planId })).toMatch(/^409 /);
  const change = { subscriptionId, oldPlanId: planId, newPlanId: dearer };
  expect(await call('ben', 'editPlan', change)).toMatch(/^403 /);
  expect(await call('sam', 'editPlan', { ...change, newPlanId: foreign })).toMatch(/^403 /); // its bills would belong to no subscription
  expect(await call('ann', 'editPlan', change)).toEqual({});
  expect(await call('ann', 'editPlan', change)).toEqual({}); // the first answer was lost
  expect(await call('sam', 'editPlan', { ...change, newPlanId: planId })).toMatch(/^409 The plan has been changed/);
  expect(own.readList(SUBSCRIPTIONS)).toMatchObject([{ planId: dearer }]);
  expect(await call('ben', 'unsubscribeToPlan', { customerId, planId: dearer })).toMatch(/^403 /);
  expect(await call('ann', 'unsubscribeToPlan', { customerId, planId })).toMatch(/^404 /);
  expect(await call('sam', 'unsubscribeToPlan', { customerId, planId, subscriptionId })).toEqual({}); // no word of the change has come
  expect(await call('ann', 'editPlan', change)).toMatch(/^404 /);

  const { data } = await call<{ data: ChargeRecord[] }>('ann', 'listCustomerCharges');
  expect(await call('ann', 'getInvoice', { invoiceId: data[0].invoice })).toMatchObject({ amount_paid: 3000 });
  expect(await call('ben', 'getInvoice', { invoiceId: data[0].invoice })).toMatch(/^404 /);
});

it('finds the users of a segment', async () => {
  const { call, own, active } = await business();
  await own.replace('users/ann/cart/1', { quantity: 1 });
  await own.replace('users/ann/contentEngagement/yoga', { time: 60, date: days(-5) });
  await own.replace('users/ben/contentEngagement/yoga', { time: 90, date: null });
  await own.replace('users/ann/rewards/rewards', { coffee: 10 });
  await own.replace('users/ben/rewards/rewards', { coffee: 11 });
  for (const uid of ['ann', 'ben', 'sam', 'max']) active.set(uid, uid === 'ben' ? days(-8) : days(-6));
  const cases: [CloudOperation, object, string[]][] = [
    ['getUsersByGroup', { gid: 'staff' }, ['sam']],
    ['getUsersLastActiveBefore', { days: 7 }, ['ben']],
    ['getUsersEngagement', { id: 'yoga', time: 60, date: null }, ['ben']],
    ['getUsersEngagement', { id: 'yoga', time: 59, date: days(-6) }, ['ann']],
    ['getUsersRewards', { id: 'coffee', lowerLimit: 0, upperLimit: 10 }, ['ann', 'max', 'sam']],
    ['getUsersRewards', { id: 'coffee', lowerLimit: 11, upperLimit: 11 }, ['ben']],
    ['getUsersCart', {}, ['ann']],
  ];
  for (const [operation, body, found] of cases) expect([operation, await call('sam', operation, body)]).toEqual([operation, found]);
  await own.update(userPath('ben'), { lastPurchase: 'soon' }); // his own device writes this
  expect(await call('sam', 'exchangeUidsForUsers', { uids: ['ben', 'gone', 'a/b'] })).toMatchObject([
    { uid: 'ben', signedUp: now.toISOString() },
  ]);
});

it('makes accounts with the passwords as they were typed', async () => {
  const { call, own, passwords } = await business();
  const [email, password] = ['eva@example.com', ' sesame '];
  expect(await call('sam', 'addUser', { email, password: '12345' })).toMatch(/^400 /);
  expect(await call('sam', 'addUser', { email, password, displayName: 'Eva' })).toEqual({ uid: 'new' });
  expect(await call('sam', 'addUser', { email, password })).toMatch(/^409 /);
  expect(await call('sam', 'addUserPasswordUnset', { user: { email: 'tom@example.com', password } })).toEqual({ uid: 'new' });
  expect(own.read<UserRecord>(userPath('new'))).toMatchObject({ import: true, source: 'manual', passwordUnknown: false });
  expect(passwords).toEqual([password, password]);
});

it('deletes a user with all he held, and ends his payments', async () => {
  const { call, addCard, own, context } = await business();
  await addCard('max');
  const customer = own.read<UserRecord>(userPath('max'))!.stripeCustomerId!;
  for (const uid of ['max', 'ann']) await own.replace(`${leaderboardPath('stars')}/${uid}`, { uid, name: uid, number: 3 });
  expect(await call('sam', 'deleteUser', { uid: 'max' })).toMatch(/^403 /);
  await own.replace(`${membershipsPath('sam')}/developer`, roleMembership('developer'));
  expect(await call('sam', 'deleteUser', { uid: 'max' })).toEqual({});
  expect([...own.documents.all()].filter(({ path }) => path.startsWith('users/max'))).toEqual([]);
  expect(own.readList(leaderboardPath('stars'))).toMatchObject([{ uid: 'ann' }]);
  expect(await call('max', 'getUsersCart')).toMatch(/^403 /);
  expect(await call('sam', 'deleteUser', { uid: 'max' })).toMatch(/^404 /);
  await expect(context.payments.customer(customer)).rejects.toThrow('no such customer');
});

it('answers which lines of a cart can be supplied', async () => {
  const { call, own } = await business();
  const tracker = { ...blankTracker('t', 'north'), number: 3 };
  await own.replace('products/mat', { ...PRODUCT.blank(), inventoryTrackers: [tracker] });
  const line = (id: string, quantity: number) => ({ product: { id, options: [] }, quantity });
  const cart = [line('mat', 2), line('mat', 2), line('gone', 1)];
  const answer = await call<{ valid: boolean; verified: boolean }[]>('ann', 'checkInventory', { cart, activeLocation: 'north' });
  expect(answer.map(({ valid, verified }) => [valid, verified])).toEqual([
    [true, true],
    [false, false],
    [false, false],
  ]);
  for (const broken of [{ quantity: 1 }, { ...line('mat', 1), product: { id: 'mat', options: [null] } }])
    expect(await call('ann', 'checkInventory', { cart: [broken], activeLocation: 'north' })).toMatch(/^400 /);
});

it('sends test messages by the stored settings, and events only to itself', async () => {
  const { call, own, sent, context } = await business();
  expect(await call('sam', 'testNotification', { type: 'email', templateId: null })).toMatch(/^400 No sender/);
  const templates = [{ name: 'Welcome', templateId: 'd-1' }];
  await own.replace('config/email/sender/sender', {
    senderEmail: 'us@example.com',
    senderName: 'Us',
    subjectPrefix: 'Us:',
    templates,
    apiKey: 'secret',
  });
  const answer = await call('sam', 'testNotification', { type: 'email', templateId: 'd-1' });
  expect(sent).toMatchObject([{ kind: 'mail', to: 'sam@example.com', subject: 'Us: Test of "Welcome"' }]);
  expect(JSON.stringify([answer, sent])).not.toContain('secret');

  const add = (url: string) => call('sam', 'addWebhook', { url, enabled_events: ['invoice.payment_failed'] });
  const path = `${PREFIX}/webhook/subscription/payment_failed`;
  expect(await add(context.address + path)).toEqual({ secret: expect.stringMatching(/^whsec_/) as string });
  for (const url of [`http://example.com${path}`, `${context.address}/elsewhere`, `${context.address}${PREFIX}/webhook/../../x`, 'x'])
    expect(await add(url)).toMatch(/^400 /);
});
