import { createServer, type IncomingMessage } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { ChargeMeta } from '../../src/records/payment';
import { openDocuments } from '../firestore/documents';
import { records } from '../firestore/records';
import type { Handler } from '../http';
import { signature } from './signature';
import { openStandIn } from './stand-in';

const GOOD = '4242424242424242';
const metadata: ChargeMeta = { type: 'product', location: 'north', uid: 'ann' };

async function provider() {
  const clock = { time: new Date('2027-01-31T10:00:00Z'), now: () => clock.time };
  const store = records(openDocuments('payments'));
  const cards = openStandIn(store, clock);
  const ann = await cards.createCustomer('ann', 'ann@example.com');

  /** Types a card into the form of a browser or a phone. */
  async function type(number: string, { object = 'source', year = '30' } = {}): Promise<string> {
    const [[path, handle]] = cards.areas();
    const body = Buffer.from(JSON.stringify({ object, number, month: '2', year, cvc: '123' }));
    const request = { method: 'POST', headers: {}, iterator: () => [body][Symbol.iterator]() } as unknown as IncomingMessage;
    const answer = { text: '', writeHead: () => {}, end: (text: string) => (answer.text = text) };
    await handle(request, answer as unknown as Parameters<Handler>[1], new URL(path, 'http://local'));
    const { id, message } = JSON.parse(answer.text) as { id?: string; message?: string };
    if (!id) throw new Error(message);
    return id;
  }
  const save = async (number: string, options?: { object?: string; year?: string }) => cards.addCard(ann, await type(number, options));
  let orders = 0;
  const pay = async (amount: number, paidFor = `order ${(orders += 1)}`) =>
    cards.charge({ customer: ann, source: (await cards.customer(ann)).default_source ?? '', amount, currency: 'aud', metadata, paidFor });
  return { cards, store, clock, ann, type, save, pay };
}

it('saves cards typed in a browser and on a phone, and keeps no number', async () => {
  const { cards, store, ann, save, clock } = await provider();
  expect(await cards.createCustomer('ann', 'other@example.com')).toBe(ann);
  expect(await cards.customer(ann)).toEqual({ id: ann, default_source: null, sources: { data: [] } });
  await save(GOOD);
  clock.time = new Date(clock.time.getTime() + 1);
  await save('5555555555554444', { object: 'card' });
  const { default_source, sources } = await cards.customer(ann);
  const facts = { exp_month: 2, exp_year: 2030 };
  expect(sources.data).toEqual([
    { id: default_source, object: 'card', ...facts, brand: 'Mastercard', last4: '4444' },
    { id: expect.any(String) as string, object: 'source', card: { ...facts, brand: 'Visa', last4: '4242' } },
  ]);
  expect(JSON.stringify([...store.documents.all()])).not.toMatch(/42424242|55555555/);

  await cards.removeCard(ann, default_source!);
  expect((await cards.customer(ann)).default_source).toBe(sources.data[1].id);
});

it('forgets the oldest typed cards where thousands come, not the one that is being saved', async () => {
  const { cards, ann, type } = await provider();
  const oldest = await type(GOOD);
  for (let count = 0; count < 10_000; count++) cards.typeCard(GOOD);
  await cards.addCard(ann, await type(GOOD));
  await expect(cards.addCard(ann, oldest)).rejects.toThrow('not known');
});

it.each([
  ['4242424242424241', 'type', "Your card's number is invalid."],
  ['4000000000000002', 'save', 'Your card was declined.'],
  ['4000000000000069', 'save', 'Your card has expired.'],
  ['4000000000000127', 'save', "Your card's security code is incorrect."],
  ['4000000000000341', 'pay', 'Your card was declined.'],
  ['4000000000009995', 'pay', 'Your card has insufficient funds.'],
])('refuses the card %s when it comes to %s', async (number, moment, reason) => {
  const { cards, ann, save, pay } = await provider();
  if (moment !== 'pay') {
    await expect(save(number)).rejects.toThrow(reason);
    expect((await cards.customer(ann)).sources.data).toEqual([]);
    return;
  }
  await save(number);
  await expect(pay(1000)).rejects.toThrow(reason);
  expect((await cards.charges({ limit: 10 })).data).toMatchObject([{ amount: 1000, paid: false }]);
});

it('charges whole cents to cards of the customer that have not expired', async () => {
  const { cards, ann, save, pay, clock } = await provider();
  await save(GOOD, { year: '27' });
  const ben = await cards.createCustomer('ben', 'ben@example.com');
  const source = (await cards.customer(ann)).default_source!;
  await expect(cards.charge({ customer: ben, source, amount: 100, currency: 'aud', metadata, paidFor: 'order' })).rejects.toThrow(
    'no such card',
  );
  for (const amount of [0, -100, 19.99, NaN]) await expect(pay(amount)).rejects.toThrow('whole number');
  expect(await pay(1999)).toMatchObject({ amount: 1999, currency: 'aud', paid: true, customer: ann, invoice: null, metadata });
  clock.time = new Date('2027-03-01T12:00:00Z');
  await expect(pay(1999)).rejects.toThrow('expired');
});

it('never refunds more than is left, also when two ask at once', async () => {
  const { cards, save, pay } = await provider();
  await save(GOOD);
  const { id } = await pay(1000);
  const answers = await Promise.allSettled([700, 400, 300, 1].map((amount) => cards.refund(id, amount)));
  expect(answers.map(({ status }) => status)).toEqual(['fulfilled', 'rejected', 'fulfilled', 'rejected']);
  expect((await cards.charges({ limit: 1 })).data[0].amount_refunded).toBe(1000);
});

it('charges once for an order that two people take the payment of', async () => {
  const { cards, ann, save, pay } = await provider();
  await save('4000000000000341');
  await expect(pay(1000, 'order')).rejects.toThrow('declined');
  await cards.removeCard(ann, (await cards.customer(ann)).default_source!);
  await save(GOOD);
  const [first, second] = await Promise.all([pay(1000, 'order'), pay(1000, 'order')]);
  expect(second).toEqual(first);
  expect(await pay(1100, 'order')).toEqual(first); // asked for again with other fees
  await pay(1000, 'other');
  expect((await cards.charges({ limit: 9 })).data.filter(({ paid }) => paid)).toHaveLength(2);
});

it('gives a refund once when two ask for it, and no other on top', async () => {
  const { cards, save, pay } = await provider();
  await save(GOOD);
  const { id } = await pay(1000);
  const answers = await Promise.allSettled([300, 300, 200].map((amount) => cards.refund(id, amount, 0)));
  expect(answers.map(({ status }) => status)).toEqual(['fulfilled', 'fulfilled', 'rejected']);
  expect((await cards.charges({ limit: 1 })).data[0].amount_refunded).toBe(300);
});

it('lists charges in pages, the newest first, also within one moment', async () => {
  const { cards, save, pay, clock } = await provider();
  await save(GOOD);
  const start = clock.time.getTime();
  for (let number = 0; number < 25; number++) {
    clock.time = new Date(start + Math.floor(number / 5) * 1000);
    await pay(100 + number);
  }
  const sizes: number[] = [];
  const seen: number[] = [];
  for (let after: string | undefined, more = true; more;) {
    const page = await cards.charges({ limit: 10, after });
    sizes.push(page.data.length);
    seen.push(...page.data.map(({ created }) => created - start / 1000));
    after = page.data.at(-1)?.id;
    more = page.has_more;
  }
  expect(sizes).toEqual([10, 10, 5]);
  expect(seen).toEqual([4, 3, 2, 1, 0].flatMap((second) => Array(5).fill(second) as number[]));
  const between = await cards.charges({ limit: 100, from: start / 1000 + 1, to: start / 1000 + 2 });
  expect(between).toMatchObject({ data: { length: 10 }, has_more: false });
});

describe('subscriptions', () => {
  async function subscribed(interval: 'month' | 'year' = 'month') {
    const all = await provider();
    const [gold, silver] = [await all.cards.addProduct('gold'), await all.cards.addProduct('silver')];
    const plan = (amount: number, every = interval, product = gold) =>
      all.cards.addPlan({ product, amount, currency: 'aud', interval: every, nickname: `gold ${every} ${amount}` });
    const first = await plan(3100);
    await all.save(GOOD);
    const subscription = await all.cards.subscribe(all.ann, first);
    const bills = async () => (await all.cards.charges({ limit: 100 })).data.map(({ amount }) => amount).reverse();
    const at = async (time: string) => {
      all.clock.time = new Date(time);
      await all.cards.passTime();
    };
    return { ...all, plan, first, silver, subscription, bills, at };
  }

  it('bill every period at its own time, also those that passed while nobody looked', async () => {
    const { cards, ann, first, at } = await subscribed();
    await at('2027-02-28T09:59:59Z');
    expect((await cards.charges({ limit: 10 })).data).toHaveLength(1);
    await at('2027-04-30T10:00:00Z');
    const { data } = await cards.charges({ limit: 10, customer: ann });
    expect(data.map(({ created }) => new Date(created * 1000).toISOString().slice(0, 10))).toEqual([
      '2027-04-30',
      '2027-03-31',
      '2027-02-28',
      '2027-01-31',
    ]);
    expect(await cards.invoice(data[1].invoice!)).toMatchObject({
      date: Date.UTC(2027, 2, 31, 10) / 1000,
      amount_paid: 3100,
      lines: {
        data: [
          { description: 'gold month 3100', period: { start: Date.UTC(2027, 2, 31, 10) / 1000, end: Date.UTC(2027, 3, 30, 10) / 1000 } },
        ],
      },
    });
    await cards.unsubscribe(ann, first);
    await at('2028-01-01T00:00:00Z');
    expect((await cards.charges({ limit: 10 })).data).toHaveLength(4);
    await cards.unsubscribe(ann, first);
    await expect(cards.unsubscribe(ann, 'other')).rejects.toThrow('no such subscription');
  });

  it('run once for one customer and product, also when two devices ask at once for different plans', async () => {
    const { cards, ann, first, plan, silver, bills } = await subscribed();
    const [second, yearly] = [await plan(900, 'month', silver), await plan(9000, 'year', silver)];
    const asked = await Promise.allSettled([second, second, yearly].map((wanted) => cards.subscribe(ann, wanted)));
    expect(asked.map(({ status }) => status)).toEqual(['fulfilled', 'rejected', 'rejected']);
    const { value: id } = asked[0] as PromiseFulfilledResult<string>;
    await expect(cards.changePlan(id, first, 'none')).rejects.toThrow('already subscribed');
    await cards.changePlan(id, second, 'none');
    await cards.unsubscribe(ann, second);
    await cards.subscribe(ann, second);
    expect((await bills()).sort()).toEqual([3100, 900, 900]); // all of the same moment
  });

  it('need a card that works', async () => {
    const { cards, ann, first, plan, silver, save, at, bills } = await subscribed();
    await at('2027-02-01T00:00:00Z');
    const ben = await cards.createCustomer('ben', 'ben@example.com');
    await expect(cards.subscribe(ben, first)).rejects.toThrow('add a card');
    await cards.removeCard(ann, (await cards.customer(ann)).default_source!);
    await save('4000000000000341');
    await expect(cards.subscribe(ann, await plan(900, 'month', silver))).rejects.toThrow('declined');
    await at('2027-02-28T10:00:00Z');
    expect(await bills()).toEqual([3100, 900, 3100]);
    const { data } = await cards.charges({ limit: 10 });
    expect(data.map(({ paid }) => paid)).toEqual([false, false, true]);
    expect(data[1].invoice).toBeNull(); // the app lists every charge that names an invoice
    expect(await cards.invoice(data[0].invoice!)).toMatchObject({ amount_due: 3100, amount_paid: 0 });
  });

  // Half of the month from 31 January to 28 February has passed.
  it.each([
    ['none', 6200, 'month', [3100], [3100, 6200]],
    ['create_prorations', 6200, 'month', [3100], [3100, 6200 + 1550]],
    ['always_invoice', 6200, 'month', [3100, 1550], [3100, 1550, 6200]],
    ['always_invoice', 1000, 'month', [3100], [3100]],
    ['create_prorations', 36000, 'year', [3100, 36000 - 1550], [3100, 36000 - 1550]],
  ] as const)('settle a change of plan by "%s" to %i a %s', async (proration, amount, every, now, later) => {
    const { cards, subscription, plan, at, bills } = await subscribed();
    await at('2027-02-14T10:00:00Z');
    await cards.changePlan(subscription, await plan(amount, every as 'month'), proration);
    expect(await bills()).toEqual(now);
    await at('2027-02-28T10:00:00Z');
    expect(await bills()).toEqual(later);
  });

  it('credit only what was paid for the period', async () => {
    const { cards, subscription, plan, first, at, bills, ann, save } = await subscribed();
    const dear = await plan(90000);
    await cards.changePlan(subscription, dear, 'none');
    await cards.changePlan(subscription, first, 'create_prorations'); // what came free brings nothing back
    await at('2027-02-28T10:00:00Z');
    expect(await bills()).toEqual([3100, 3100]);

    await cards.changePlan(subscription, dear, 'none');
    await save('4000000000000341');
    await at('2027-03-31T10:00:00Z');
    await save(GOOD);
    await at('2027-04-15T10:00:00Z'); // half of a month that was not paid
    await cards.changePlan(subscription, first, 'create_prorations');
    await at('2027-04-30T10:00:00Z');
    expect(await bills()).toEqual([3100, 3100, 90000, 3100 + 1550]);
    expect((await cards.charges({ limit: 10, customer: ann })).data.map(({ paid }) => paid)).toEqual([true, false, true, true]);
  });

  it('end with their customer', async () => {
    const { cards, ann, at, bills } = await subscribed();
    await cards.removeCustomer(ann);
    await at('2027-12-01T00:00:00Z');
    expect(await bills()).toEqual([3100]);
    await expect(cards.customer(ann)).rejects.toThrow('no such customer');
  });

  it('tell registered endpoints of their payments, signed, until the event is accepted', async () => {
    const { cards, at, clock } = await subscribed();
    const received: { event: { type: string; data: { object: object } }; genuine: boolean }[] = [];
    let secret = '';
    const server = createServer(async (request, response) => {
      let body = '';
      for await (const part of request) body += String(part);
      const genuine = request.headers['stripe-signature'] === signature(body, secret, clock.time);
      received.push({ event: JSON.parse(body) as (typeof received)[number]['event'], genuine });
      response.writeHead(received.length === 1 ? 500 : 200).end();
    });
    await new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready));
    try {
      const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}/paid`;
      secret = await cards.addEndpoint(address, ['invoice.payment_succeeded']);
      await at('2027-02-28T10:00:00Z');
      await at('2027-02-28T10:01:00Z');
      await at('2027-02-28T10:02:00Z');
    } finally {
      server.close();
    }
    expect(received).toHaveLength(2);
    expect(received[1]).toEqual(received[0]);
    expect(received[0]).toMatchObject({
      genuine: true,
      event: { type: 'invoice.payment_succeeded', data: { object: { amount_paid: 3100 } } },
    });
  });
});
