import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';

import type { CardSource, PaymentCustomer } from '../../../records/payment';
import { Database } from '../database/database.service';
import { LocationService } from '../location/location.service';
import { reasonOf } from '../uiFeedback/uiFeedback.service';
import { PaymentService } from './payment.service';

const card: CardSource = { id: 'card_1', object: 'card', brand: 'Visa', last4: '4242', exp_month: 4, exp_year: 2030 };
const none = { inappFeesApplied: 0, tip: 0 };
const sold = ['o', none] as const;
const customer = (...data: CardSource[]): PaymentCustomer => ({ id: 'cus_1', default_source: data[0]?.id ?? null, sources: { data } });

function setUp() {
  const key = new Subject<{ publishableKey?: string } | null>();
  const locations = { returnLocationObjectFromId: (id: string | null) => (id === 'north' ? { currency: 'nzd' } : undefined) };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: Database, useValue: { live: () => key } },
      { provide: LocationService, useValue: locations },
    ],
  });
  return { key, payment: TestBed.inject(PaymentService), server: TestBed.inject(HttpTestingController) };
}

test('a call is sent when it is awaited, and again each time', async () => {
  const { payment, server } = setUp();
  const pending = payment.getCustomer();
  server.expectNone(`${payment.api}/customer/`);
  for (const answer of [customer(), customer(card)]) {
    const waiting = pending.then((found) => found);
    server.expectOne({ method: 'GET', url: `${payment.api}/customer/` }).flush(answer);
    expect(await waiting).toEqual(answer);
  }
});

test('bodies carry what the server needs and leave out what is not given', async () => {
  const { payment, server } = setUp();
  const meta = { type: 'product', location: 'north', uid: 'ann' } as const;
  const cases = [
    [payment.listCharges(), '/charges/getAll', {}],
    [
      payment.chargeSource(card, 1999, meta, 'north', ...sold),
      '/charges/',
      { amount: 1999, currency: 'nzd', sourceId: 'card_1', meta, paidFor: 'o', sale: none },
    ],
    [payment.addWebhook('/webhook/x', ['e']), '/webhook/add', { url: `${payment.api}/webhook/x`, enabled_events: ['e'] }],
    [payment.attachSource(Promise.resolve({ source: { id: 'src_1' } }), 'ann'), '/sources', { sourceId: 'src_1', userId: 'ann' }],
  ] as const;
  for (const [call, path, body] of cases) {
    const waiting = (call as PromiseLike<unknown>).then(null);
    await Promise.resolve().then(() => {});
    const request = server.expectOne({ method: 'POST', url: payment.api + path });
    expect(JSON.parse(String(request.request.serializeBody()))).toEqual(body);
    request.flush({});
    await waiting;
  }
});

test('a refund that nobody answers may have been given, and is not to be tried again at once', async () => {
  const { payment, server } = setUp();
  const refund = () => payment.refundCharge('ch_1', 1999).then(null, reasonOf);
  const requests = () => server.expectOne(`${payment.api}/charges/refund`);
  const silence = [
    () => requests().error(new ProgressEvent('error')),
    () => requests().flush(null, { status: 504, statusText: 'Gateway Timeout' }),
    () => requests().flush({ message: 'Something went wrong on the server.' }, { status: 500, statusText: 'Failed' }),
  ];
  for (const fail of silence) {
    const waiting = refund();
    await Promise.resolve();
    fail();
    expect(await waiting).toContain('the money may have moved all the same');
  }
});

test.each([{ message: 'Too small.' }, { error: { message: 'Too small.' } }])(
  'a refusal is told in the words of the answer %o',
  async (answer) => {
    const { payment, server } = setUp();
    const told = payment.addProductPricingPlan('prod_1', 'month', 10, 'gold month 0.1', 'north').then(null, reasonOf);
    await Promise.resolve();
    server.expectOne(`${payment.api}/product/addplan`).flush(answer, { status: 400, statusText: 'Bad Request' });
    expect(await told).toBe('Too small.');
  },
);

test('an unknown location or a refused card fails before anything is sent', async () => {
  const { payment, server } = setUp();
  const refusal = { message: 'Your card number is incomplete.' };
  await expect(payment.chargeSource(card, 100, { type: 'product', location: null, uid: 'ann' }, 'gone', ...sold)).rejects.toThrow();
  await expect(payment.attachSource(Promise.resolve({ error: refusal }), 'ann')).rejects.toBe(refusal);
  server.verify();
});

test('a payment method is a saved card', async () => {
  const { payment, server } = setUp();
  const answers = [customer(), customer(card)].map((answer) => {
    const found = payment.checkPaymentMethod();
    server.expectOne(`${payment.api}/customer/`).flush(answer);
    return found;
  });
  await expect(answers[0]).rejects.toBeNull();
  await expect(answers[1]).resolves.toEqual(customer(card));
});

test('card payments stay available once a key has been seen', () => {
  const { payment, key } = setUp();
  const seen = [null, { publishableKey: '' }, { publishableKey: 'pk' }, null].map((stored) => {
    key.next(stored);
    return [payment.stripeKeyChecked, payment.stripeKeyAvailable];
  });
  expect(seen).toEqual([
    [true, false],
    [true, false],
    [true, true],
    [true, true],
  ]);
});
