import { TestBed } from '@angular/core/testing';

import type { ChargeRecord } from '../../../records/payment';
import { setScene } from '../../testing';
import { ReportStripeService } from './reportStripe.service';

const charge = (id: number, differs: Partial<ChargeRecord> = {}): ChargeRecord => ({
  id: `ch_${id}`,
  amount: 10,
  amount_refunded: 0,
  created: 1000 - id,
  currency: 'aud',
  paid: true,
  customer: 'cus_1',
  invoice: null,
  metadata: { type: 'product' },
  ...differs,
});

/** A provider that answers ten charges at a time. */
async function report(charges: ChargeRecord[]) {
  const asked: object[] = [];
  const page = (body: { startingAfter?: string; gte?: number; lte?: number }) => {
    asked.push(body);
    const inside = charges.filter(({ created }) => (body.gte ?? 0) <= created && created <= (body.lte ?? Infinity));
    const start = inside.findIndex(({ id }) => id === body.startingAfter) + 1;
    return { data: inside.slice(start, start + 10), has_more: inside.length > start + 10 };
  };
  await setScene({}, { cloud: { '/charges/getAll': page, '/charges/getAllBetween': page } });
  return { service: TestBed.inject(ReportStripeService), asked };
}

test('loads every page once, also when it is asked for a second time meanwhile', async () => {
  const { service, asked } = await report(Array.from({ length: 25 }, (_, id) => charge(id)));
  await Promise.all([service.getAllCharges(), service.getAllCharges()]);
  expect(service.allCharges.map(({ id }) => id)).toEqual(Array.from({ length: 25 }, (_, id) => `ch_${id}`));
  expect([service.allChargesLoading, service.allChargesLoaded]).toEqual([false, true]);
  expect(asked.slice(-2)).toEqual([{ startingAfter: 'ch_9' }, { startingAfter: 'ch_19' }]);
});

test('counts what came in during a period, by kind', async () => {
  const { service } = await report([
    charge(0),
    charge(1, { amount: 2000, amount_refunded: 500, metadata: { type: 'booking' } }),
    charge(2),
    charge(3, { paid: false }),
    charge(4, { invoice: 'in_1', metadata: {} }),
    charge(5),
    charge(6),
  ]);
  const [start, end] = [new Date(995_000), new Date(1000_000)];
  for (const kind of ['all', 'purchases', 'bookings', 'subscriptions'] as const)
    await service.initiateGetChargesDateRestricted(kind, start, end);
  const totals = Object.values(service.windows).map(({ gross, net, number }) => [gross, net, number]);
  expect(totals).toEqual([
    [20.4, 15.4, 5],
    [0.3, 0.3, 3],
    [20, 15, 1],
    [0.1, 0.1, 1],
  ]);
  service.reset('purchases');
  await service.initiateGetChargesDateRestricted('purchases', new Date(994_000), new Date(994_000));
  expect(service.windows.purchases).toMatchObject({ gross: 0.1, number: 1, loaded: true, loading: false });
});

test('keeps what arrived before a page failed', async () => {
  const pages = [{ data: [charge(1)], has_more: true }];
  await setScene({}, { cloud: { '/charges/getAll': () => pages.shift() ?? Promise.reject(new Error('no connection')) } });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const service = TestBed.inject(ReportStripeService);
  await service.getAllCharges();
  expect(service).toMatchObject({ allCharges: [{ id: 'ch_1' }], allChargesLoading: false, allChargesLoaded: false });
});
