import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { BOOKABLE } from '../../src/records/bookable';
import { BOOKING_PLACEHOLDERS, type BookingPlaceholder } from '../../src/records/booking-placeholder';
import { LOCATION } from '../../src/records/location';
import { SUBSCRIBABLE } from '../../src/records/subscribable';
import { SUBSCRIPTIONS, type Subscription } from '../../src/records/subscription';
import { PAYMENT_HOOKS, PROVIDER_WEBHOOKS, SUBSCRIPTION_PAYMENTS, type SubscriptionPayment } from '../../src/records/subscription-payment';
import { PLACEHOLDER_ENDPOINT, WEBHOOK } from '../../src/records/webhook';
import { startBackend, type Backend } from '../backend';
import { signature } from '../payments/signature';
import { PREFIX } from './route';

const data = mkdtempSync(join(tmpdir(), 'webhooks-'));
let backend: Backend;
beforeAll(async () => {
  backend = await startBackend({ port: 0, data, app: null, demo: false, movableClock: true });
});
afterAll(async () => {
  await backend.stop();
  rmSync(data, { recursive: true });
});

/** Moves the clock, which delivers what waits, and runs the jobs. */
const pass = (minutes: number) =>
  fetch(`${backend.address}/clock`, { method: 'POST', body: JSON.stringify({ advance: minutes * 60_000 }) });
const payments = () => backend.context.own.readList<SubscriptionPayment>(SUBSCRIPTION_PAYMENTS, { orderBy: ['date'] });

it('writes each bill of a subscription once, whatever comes first and however often it is told', async () => {
  const { own, payments: cards } = backend.context;
  for (const hook of PAYMENT_HOOKS) {
    const secret = await cards.addEndpoint(backend.address + PREFIX + hook.url, hook.enabledEvents);
    await own.add(PROVIDER_WEBHOOKS, { ...hook, secret });
  }
  const customer = await cards.createCustomer('ann', 'ann@example.com');
  const typed = { number: '4242424242424242', month: '2', year: '30', cvc: '123' };
  const answer = await fetch(`${backend.address}/functions/localCards`, { method: 'POST', body: JSON.stringify(typed) });
  await cards.addCard(customer, ((await answer.json()) as { id: string }).id);
  const product = await cards.addProduct('gold');
  const planId = await cards.addPlan({ product, amount: 3000, currency: 'aud', interval: 'month', nickname: 'gold month 30' });

  const subscriptionId = await cards.subscribe(customer, planId);
  await pass(1);
  expect(payments()).toEqual([]);
  const subscribable = { ...SUBSCRIBABLE.blank(), title: 'gold' };
  await own.add(SUBSCRIPTIONS, { subscriptionId, location: 'main', firstName: 'ann', subscribable } as Partial<Subscription>);
  await pass(1);
  const [first] = payments();
  expect(first).toMatchObject({ status: 'paid', location: 'main', subscription: { firstName: 'ann' }, subscribable: { title: 'gold' } });
  expect(first.invoice.data.object.amount_paid).toBe(3000);

  // Staff archive it; then the same event comes again.
  await own.remove(`${SUBSCRIPTION_PAYMENTS}/${first.id}`);
  const tell = (body: string, header: string, [{ url }] = PAYMENT_HOOKS) =>
    fetch(backend.address + PREFIX + url, { method: 'POST', body, headers: { 'stripe-signature': header } });
  const body = JSON.stringify(first.invoice);
  const { secret } = own
    .readList<{ id: string; secret: string; url: string }>(PROVIDER_WEBHOOKS)
    .find(({ url }) => url === PAYMENT_HOOKS[0].url)!;
  const now = backend.context.clock.now();
  const genuine = signature(body, secret, now);
  const answers = await Promise.all([
    tell(body, genuine),
    tell(body, genuine),
    tell(body.replace('3000', '9000'), genuine),
    tell(body, signature(body, 'guessed', now)),
    tell(body, signature(body, secret, new Date(now.getTime() - 3600_000))),
    tell(body, ''),
    tell(body, genuine, [PAYMENT_HOOKS[1]]),
  ]);
  expect(answers.map(({ status }) => status)).toEqual([200, 200, 400, 400, 400, 400, 400]);
  await pass(1);
  expect(payments()).toEqual([]);

  await cards.removeCard(customer, (await cards.customer(customer)).default_source!);
  await pass(31 * 24 * 60);
  expect(payments()).toMatchObject([{ status: 'failed', invoice: { type: 'invoice.payment_failed' } }]);
});

it('blocks out time for the event of another system that has the password', async () => {
  const { own } = backend.context;
  await own.replace(`${LOCATION.path}/north`, { openingHoursTz: 'Australia/Sydney' });
  await own.replace(`${BOOKABLE.path}/massage`, { ...BOOKABLE.blank(), availableAt: 'north' });
  const request = {
    event_id: '../users/anna',
    mode: 'ADD',
    password: 'opensesame',
    event_title: 'Dentist',
    bookable_id: 'massage',
    start_time: '2027-03-07T14:00:00',
    end_time: '2027-03-07T04:00:00Z',
  };
  const send = async (changes: Record<string, unknown> = {}) => {
    const body = JSON.stringify({ ...request, ...changes });
    return (await fetch(backend.address + PREFIX + PLACEHOLDER_ENDPOINT, { method: 'POST', body })).status;
  };
  const placeholders = () => own.readList<BookingPlaceholder>(BOOKING_PLACEHOLDERS);
  const endpoint = { ...WEBHOOK.blank(), type: 'endpoint', point: 'booking_placeholder' };
  await own.add(WEBHOOK.path, endpoint);
  await own.add(WEBHOOK.path, { ...endpoint, password: '' });
  await own.add(WEBHOOK.path, { ...endpoint, type: 'hook', password: 'of a hook' });
  for (const password of [null, '', undefined, 'of a hook', 'opensesame']) expect(await send({ password })).toBe(403);
  await own.add(WEBHOOK.path, { ...endpoint, password: 'opensesame' });

  const wrong = [{ mode: 'ADD_EDIT_DELETE' }, { end_time: '2027-03-07T03:00:00Z' }, { start_time: 'tomorrow' }, { bookable_id: 'a/b' }];
  for (const changes of wrong) expect(await send(changes)).toBe(400);
  expect(await send({ bookable_id: 'gone' })).toBe(404);
  expect(placeholders()).toEqual([]);

  expect([await send(), await send()]).toEqual([200, 200]);
  expect(await send({ event_id: 'another' })).toBe(200);
  expect(await send({ mode: 'edit', end_time: '2027-03-07T05:00:00Z' })).toBe(200);
  const [start, end] = [new Date('2027-03-07T03:00:00Z'), new Date('2027-03-07T05:00:00Z')]; // Sydney is 11 hours ahead
  expect(placeholders()).toHaveLength(2);
  const { id: _, ...placed } = placeholders().find(({ event_id }) => event_id === request.event_id)!;
  expect(placed).toEqual({ start, end, bookable: 'massage', event_id: request.event_id });
  expect([await send({ mode: 'delete' }), await send({ mode: 'delete' })]).toEqual([200, 200]);
  expect(placeholders().map(({ event_id }) => event_id)).toEqual(['another']);
});
