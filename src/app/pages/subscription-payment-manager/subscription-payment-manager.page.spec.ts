import { TestBed } from '@angular/core/testing';

import { blankStatus } from '../../../records/checkout-settings';
import { blankStaffDisplay, type StaffDisplayRecord } from '../../../records/staff-display';
import { SUBSCRIPTION_SETTINGS } from '../../../records/subscription';
import {
  PROVIDER_WEBHOOKS,
  SUBSCRIPTION_PAYMENTS,
  SUBSCRIPTION_PAYMENTS_ARCHIVE,
  type SubscriptionPayment,
} from '../../../records/subscription-payment';
import { OWN_SOURCE } from '../../services/database/database.service';
import { settled, showPage } from '../../testing';
import { SubscriptionPaymentManagerPageModule } from './subscription-payment-manager.module';
import { SubscriptionPaymentManagerPage } from './subscription-payment-manager.page';

const payments = (statuses: Record<string, string>) =>
  Object.fromEntries(
    Object.entries(statuses).map(([id, status], index) => [
      `${SUBSCRIPTION_PAYMENTS}/${id}`,
      {
        location: 'north',
        status,
        date: new Date(index),
        subscription: { uid: 'bo', firstName: 'bo' },
        subscribable: { title: 'gold' },
        invoice: { data: { object: { amount_paid: 1999, amount_due: 2000 } } },
      },
    ]),
  );

const HOOK = { [`${PROVIDER_WEBHOOKS}/sps`]: { title: 'on' } };

const open = async (stored: object, steps = ['paid', 'reviewed'], answers = {}) => {
  const scene = await showPage(
    SubscriptionPaymentManagerPageModule,
    SubscriptionPaymentManagerPage,
    {},
    {
      'users/anna': { activeLocation: 'north' },
      'staffDisplay/north': blankStaffDisplay(),
      [SUBSCRIPTION_SETTINGS.path]: { subscriptionPaymentStatus: steps.map((name) => ({ ...blankStatus(), name })) },
      ...stored,
    },
    { roles: ['staff'], answers },
  );
  const left = () => scene.database.readList<SubscriptionPayment>(SUBSCRIPTION_PAYMENTS).map(({ id, status }) => `${id}: ${status}`);
  const archived = () => scene.database.readList<SubscriptionPayment>(SUBSCRIPTION_PAYMENTS_ARCHIVE).map(({ status }) => status);
  return { ...scene, left, archived };
};

test('a payment goes on through the steps; the last one, a refused one and one without steps go to the archive', async () => {
  const { page, database, text, left, archived } = await open({
    ...HOOK,
    ...payments({ a: 'paid', b: 'reviewed', c: 'failed', d: 'unknown' }),
  });
  expect(text()).toContain('Bo - Goldpaid: 19.99 (due: 20)');
  expect(database.read<StaffDisplayRecord>('staffDisplay/north')?.subscriptionPaymentStatus).toEqual([1, 1, 1]);
  for (const payment of page.desk.records ?? []) await page.desk.advance(payment);
  expect([left(), archived().sort()]).toEqual([['a: reviewed', 'd: paid'], ['failed', 'reviewed']]); // prettier-ignore
});

test('a payment is deleted once staff are sure', async () => {
  const { page, world, left } = await open({ ...HOOK, ...payments({ a: 'paid' }) });
  const [payment] = page.desk.records ?? [];
  world.answers = { Delete: false };
  await page.delete(payment);
  expect(left()).toEqual(['a: paid']);
  world.answers = {};
  await page.delete(payment);
  expect(left()).toEqual([]);
});

test.each<[answer: string | null, steps: string[], left: string]>([
  ['All', ['paid', 'reviewed'], ''],
  ['Final Status', ['paid', 'reviewed'], 'a: paid,c: failed'],
  ['Final Status', [], 'a: paid,b: reviewed,c: failed'],
  ['Cancel', ['paid'], 'a: paid,b: reviewed,c: failed'],
])('archives at once: %s of %j', async (answer, steps, expected) => {
  const { page, left } = await open({ ...HOOK, ...payments({ a: 'paid', b: 'reviewed', c: 'failed' }) }, steps, { 'Archive All': answer });
  await page.archiveAll();
  await settled();
  expect(left().join()).toBe(expected);
});

test('of more payments than a connection takes the newest are listed, and all are counted and archived', async () => {
  const many = Array.from({ length: 1100 }, (_, index) => [`payment-${index}`, index < 600 ? 'reviewed' : 'paid']);
  const { page, database, text, left } = await open({ ...HOOK, ...payments(Object.fromEntries(many)) }, undefined, {
    'Archive All': 'Final Status',
  });
  expect([page.desk.records?.length, text().endsWith('Show More')]).toEqual([500, true]);
  expect(database.read<StaffDisplayRecord>('staffDisplay/north')?.subscriptionPaymentStatus).toEqual([500, 600, 0]);
  await page.archiveAll();
  await settled();
  expect([left().length, left().some((payment) => payment.endsWith('reviewed'))]).toEqual([500, false]);
});

test('all payments are counted, also those that arrive after the first ones', async () => {
  const { page, database } = await open({ ...HOOK, ...payments({ a: 'paid', b: 'paid' }) });
  const source = TestBed.inject(OWN_SOURCE);
  const watchList = source.watchList.bind(source);
  vi.spyOn(source, 'watchList').mockImplementation((path, query, next, failed) =>
    watchList(path, query, (found) => next(found.slice(0, 1)), failed),
  );
  page.desk.narrow();
  await settled();
  expect(database.read<StaffDisplayRecord>('staffDisplay/north')?.subscriptionPaymentStatus).toEqual([2, 0, 0]);
});

test('only payments of the location that was shown are archived, though staff go to another one meanwhile', async () => {
  const many = payments(Object.fromEntries(Array.from({ length: 600 }, (_, index) => [`payment-${index}`, 'paid'])));
  const elsewhere = {
    [`${SUBSCRIPTION_PAYMENTS}/other`]: { ...payments({ other: 'paid' })[`${SUBSCRIPTION_PAYMENTS}/other`], location: 'south' },
  };
  const { page, database, left } = await open({ ...HOOK, ...many, ...elsewhere }, undefined, { 'Archive All': 'All' });
  const archiving = page.archiveAll();
  await database.update('users/anna', { activeLocation: 'south' });
  await archiving;
  expect(left()).toEqual(['other: paid']);
});

test('the list goes on when the connection was lost while it was archived', async () => {
  const { page, database } = await open({ ...HOOK, ...payments({ a: 'paid', b: 'paid' }) }, undefined, { 'Archive All': 'All' });
  const lost = Object.assign(new Error('No connection.'), { code: 'unavailable' });
  const asked = vi.spyOn(TestBed.inject(OWN_SOURCE), 'transaction').mockRejectedValue(lost);
  await page.archiveAll();
  expect(asked).toHaveBeenCalledTimes(1); // and not again for each payment, while staff wait
  await database.remove(`${SUBSCRIPTION_PAYMENTS}/a`);
  await settled();
  expect(page.desk.records?.map(({ id }) => id)).toEqual(['b']);
});

test('when the connection is lost in the middle, the list shows what is left of it', async () => {
  const many = payments(Object.fromEntries(Array.from({ length: 150 }, (_, index) => [`payment-${index}`, 'paid'])));
  const { page, left } = await open({ ...HOOK, ...many }, undefined, { 'Archive All': 'All' });
  const source = TestBed.inject(OWN_SOURCE);
  const transaction = source.transaction.bind(source);
  const lost = Object.assign(new Error('No connection.'), { code: 'unavailable' });
  vi.spyOn(source, 'transaction').mockImplementationOnce(transaction).mockRejectedValue(lost);
  vi.spyOn(source, 'watchList').mockReturnValue(() => {});
  await page.archiveAll();
  expect([page.desk.records?.length, left().length]).toEqual([50, 50]);
});

test.each([
  ['while the provider tells nothing', {}, 'Press here to enable.', 1],
  ['while it does', HOOK, 'You currently have no payments waiting for review.', 3],
])('an empty desk says why, %s', async (_, hooks, reason, buttons) => {
  const { text, element } = await open(hooks);
  expect(text()).toContain(reason);
  expect(element.querySelectorAll('[slot=end] ion-button')).toHaveLength(buttons);
});
