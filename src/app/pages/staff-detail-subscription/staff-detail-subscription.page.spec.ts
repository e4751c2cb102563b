import { TestBed } from '@angular/core/testing';

import { newPlan, SUBSCRIBABLE } from '../../../records/subscribable';
import { type Subscription, subscriptionCopies } from '../../../records/subscription';
import { Database } from '../../services/database/database.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';
import { showPage } from '../../testing';
import { StaffDetailSubscriptionPageModule } from './staff-detail-subscription.module';
import { StaffDetailSubscriptionPage } from './staff-detail-subscription.page';

const gold = { ...SUBSCRIBABLE.blank(), title: 'gold', amount: 20 };

async function open(known: Partial<Subscription>, plans: ReturnType<typeof newPlan>[] | null) {
  const subscription = {
    id: 's',
    uid: 'bo',
    subscriptionId: 'sub',
    planId: 'a',
    subscribableId: 'gold',
    subscribable: gold,
    ...known,
  } as Subscription;
  const copies = subscriptionCopies('s', 'bo');
  const stored = {
    [`${SUBSCRIBABLE.path}/gold`]: { ...gold, amount: 30, plans },
    ...Object.fromEntries(copies.map((path) => [path, subscription])),
  };
  const scene = await showPage(StaffDetailSubscriptionPageModule, StaffDetailSubscriptionPage, {}, stored, {
    roles: ['staff'],
    cloud: { '/subscribe/edit': () => ({}) },
  });
  TestBed.inject(UserDetailService).selectedSubscription = subscription;
  scene.element.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  return { ...scene, subscription, stored: () => copies.map((path) => scene.database.read<Subscription>(path)) };
}

test('shows a subscription that has ended, at the price of its day, with what old records lack', async () => {
  const { text } = await open({ status: 'cancelled' }, null);
  expect(text()).toMatch(
    /Cost : \$20 \/ monthEmail : Email not saved .*Name : Fnu Lnu.*Cancellation Reason : not providedManual Pause \(running\)To User/,
  );
});

test('moves one that a customer wrote himself to another plan, and marks it as paused unless that is refused', async () => {
  const intervals = { a: 'week', b: 'year' } as const;
  const plans = Object.entries(intervals).map(([id, interval]) => newPlan({ name: id, price: 5, interval, stripePlanId: id }));
  const { page, subscription, stored, text, said } = await open({ status: 'active', subscribable: null }, plans);
  expect(text()).toMatch(/Plan 1. A \$5 \/ week Plan 2. B \$5 \/ yearChange/);
  await page.changePlan(subscription, plans[1]);
  expect(said[0]).toContain('$5 is paid today');
  await page.togglePause(subscription);
  expect(stored()).toMatchObject([subscription, subscription].map(() => ({ planId: 'b', manualPause: true })));
  expect(text()).toMatch(/Plan 1. A \$5 \/ weekChange.*\(paused\)/);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(TestBed.inject(Database), 'updateCopies').mockRejectedValue(new Error('The disk is full.'));
  await page.togglePause(subscription);
  expect([subscription.manualPause, said.at(-1)]).toEqual([true, 'Error: The disk is full.']);
});
