import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';

import { LOCATION } from '../../../records/location';
import type { ChargeRecord } from '../../../records/payment';
import { newPlan, SUBSCRIBABLE, type Subscribable } from '../../../records/subscribable';
import { customerSubscriptionsPath, type Subscription, subscriptionCopies, SUBSCRIPTIONS } from '../../../records/subscription';
import { blankUser, membershipsPath, userPath } from '../../../records/user';
import { USER_GROUP } from '../../../records/user-group';
import { type Options, setScene, settled, type Stored } from '../../testing';
import { Database } from '../database/database.service';
import { FcmService } from '../fcm/fcm.service';
import { PricingService } from './pricing.service';
import { SubscribablesService } from './subscribables.service';

const offer = (id: string, more: Partial<Subscribable> = {}): Subscribable => ({
  ...SUBSCRIBABLE.blank(),
  id,
  title: id,
  stripePlanId: `plan-${id}`,
  addToGroup: 'members',
  ...more,
});
const choose = (subscribable: Subscribable) => ({
  subscribable,
  planId: subscribable.stripePlanId,
  customerId: 'cus_1',
  shippingAddress: null,
});
const group = (id: string) => ({ [`${USER_GROUP.path}/${id}`]: { ...USER_GROUP.blank(), id, name: id } });

async function open(options: Options = {}, stored: Stored = {}) {
  const calls: string[] = [];
  const answer = (name: string) => (body: { planId: string }) => {
    calls.push(`${name} ${body.planId}`);
    return { id: `sub-${body.planId}` };
  };
  const cloud = { '/subscribe/plan': answer('begin'), '/subscribe/edit': () => ({}), '/unsubscribe': answer('end'), ...options.cloud };
  const anna = { [userPath('anna')]: { ...blankUser('anna', 'anna@quellon.test', new Date(0)), activeLocation: 'north' } };
  const scene = await setScene({ ...anna, ...group('members'), ...stored }, { ...options, cloud });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const topics: string[] = [];
  const fcm = TestBed.inject(FcmService);
  vi.spyOn(fcm, 'joinTopic').mockImplementation(async (topic) => !!topics.push(`+${topic}`));
  vi.spyOn(fcm, 'leaveTopic').mockImplementation(async (topic) => !!topics.push(`-${topic}`));
  const service = TestBed.inject(SubscribablesService);
  await settled();
  const memberOf = () => scene.database.readList(membershipsPath('anna')).map(({ id }) => id);
  const copies = () =>
    [SUBSCRIPTIONS, customerSubscriptionsPath('anna')].map((path) => scene.database.readList<Subscription>(path) as Subscription[]);
  return { ...scene, service, calls, topics, memberOf, copies };
}

test('whoever subscribes is billed once, stored twice and a member; only another subscription keeps him in a group that both grant', async () => {
  const { service, calls, topics, memberOf, copies, said, went } = await open();
  await service.subscribe(choose(offer('gold', { linkOnSubscribe: '/welcome' })));
  await service.subscribe(choose(offer('gold')));
  await service.subscribe(choose(offer('silver')));
  await settled();
  const [desk, own] = copies();
  expect(own).toEqual(desk);
  const gold = own.find(({ subscribableId }) => subscribableId === 'gold')!;
  expect(gold).toMatchObject({ uid: 'anna', subscriptionId: 'sub-plan-gold', planId: 'plan-gold', status: 'active', location: 'north' });
  expect(memberOf()).toEqual(['gold', 'members', 'silver']);
  expect([service.checkUserSubscribed('gold'), service.checkUserSubscribed('Gold')]).toEqual([true, false]);

  await service.unsubscribe(gold, 'anna', 'moved', false);
  expect(memberOf()).toEqual(['members', 'silver']);
  await service.unsubscribe(
    own.find(({ subscribableId }) => subscribableId === 'silver')!,
    'anna',
    '',
    true,
  );
  expect(memberOf()).toEqual([]);
  for (const copy of copies())
    expect(copy.map(({ status, reasonWhyCancelled }) => [status, reasonWhyCancelled]).sort()).toEqual([
      ['cancelled', 'did not provide'],
      ['cancelled', 'moved'],
    ]);
  expect(calls).toEqual(['begin plan-gold', 'begin plan-silver', 'end plan-gold', 'end plan-silver']);
  expect(topics).toEqual(['+gold', '+silver', '-gold']);
  expect(said).toEqual(['You are already subscribed to this.', 'Unsubscribed: gold: Sorry to see you go.', 'Unsubscribed: silver: Done.']);
  expect(went.slice(0, 3)).toEqual(['/welcome', '/thanks?mode=subscribable&id=silver', '/subscriptions']);
});

test('a billing whose records were refused is stored with the next try, and a lost answer is no failure', async () => {
  const { service, memberOf, copies, said } = await open();
  const database = TestBed.inject(Database);
  const store = database.commit.bind(database);
  const commit = vi.spyOn(database, 'commit').mockRejectedValueOnce(new Error('The disk is full.'));
  await service.subscribe(choose(offer('gold')));
  expect([copies(), memberOf()]).toEqual([[[], []], []]);
  commit.mockImplementationOnce(async (writes) => {
    await store(writes);
    throw new Error('The answer is lost.');
  });
  await service.subscribe(choose(offer('gold')));
  expect([memberOf(), copies().map((found) => found.length)]).toEqual([
    ['gold', 'members'],
    [1, 1],
  ]);
  expect(said).toEqual(['Network failed to add subscription to database. Please contact staff.']);
});

test('work of the server whose answer was lost is no failure', async () => {
  const stored = subscriptionCopies('sub_1', 'anna');
  const lost = (change: object) => async () => {
    for (const path of stored) await scene.database.merge(path, change);
    throw new HttpErrorResponse({ status: 0 });
  };
  const subscription = { id: 'sub_1', uid: 'anna', subscriptionId: 'sub_1', status: 'active', subscribableId: 'gold', planId: 'a' };
  const cloud = {
    '/subscribe/plan': lost(subscription),
    '/subscribe/edit': lost({ planId: 'b' }),
    '/unsubscribe': lost({ status: 'cancelled' }),
  };
  const scene = await open({ cloud });
  await scene.service.subscribe(choose(offer('gold')));
  await scene.service.changePlan(subscription as Subscription, newPlan({ stripePlanId: 'b' }));
  await scene.service.unsubscribe(subscription as Subscription, 'anna', 'moved', true);
  expect(scene.said).toEqual([expect.stringContaining('Change complete'), 'Unsubscribed: Done.']);
  expect(scene.copies()).toMatchObject([[{ planId: 'b', reasonWhyCancelled: 'moved' }], [{}]]);
});

test('what the provider refuses changes nothing, unless staff know better', async () => {
  const refused = () => {
    throw new Error('Your card was declined.');
  };
  const cloud = { '/subscribe/plan': refused, '/unsubscribe': refused, '/subscribe/edit': refused };
  const record = { id: 's', uid: 'anna', status: 'active', planId: 'a', subscribable: offer('gold'), subscribableId: 'gold' };
  const stored = {
    [`${SUBSCRIPTIONS}/s`]: record,
    [`${customerSubscriptionsPath('anna')}/s`]: record,
    [`${membershipsPath('anna')}/gold`]: { name: 'gold' },
  };
  const { service, said, memberOf, copies, world } = await open({ cloud }, stored);
  const subscription = copies()[0][0];
  await service.subscribe(choose(offer('silver')));
  await service.changePlan(subscription, newPlan({ stripePlanId: 'b' }));
  await service.unsubscribe(subscription, 'anna', '', false);
  await service.unsubscribe(subscription, 'anna', '', true);
  expect([memberOf(), copies()]).toEqual([['gold'], [[record], [record]]]);
  expect(said.slice(0, 3)).toEqual([
    'Your card was declined.',
    'Error: Your card was declined.: An error occurred. Your subscription plan has not been updated. Please contact staff for assistance.',
    'Error: See Staff: Your card was declined.',
  ]);
  world.answers = { Error: 'Force App' };
  await service.unsubscribe(subscription, 'anna', '', true);
  expect([memberOf(), copies().map(([{ status }]) => status)]).toEqual([[], ['cancelled', 'cancelled']]);
});

test('the next payment is due when the period ends that was billed last for this very subscription', async () => {
  const month = 30 * 24 * 3600;
  const bill = (subscription: string, end: number) => ({ subscription, lines: { data: [{ period: { start: end - month, end } }] } });
  const bills = { c: bill('sub-plan-silver', 300), b: bill('sub-plan-gold', 200), a: bill('sub-plan-gold', 100) };
  const { service, database, copies } = await open({
    cloud: { '/invoice': ({ invoiceId }: { invoiceId: keyof typeof bills }) => bills[invoiceId] },
  });
  const charges = ['refused', 'c', 'b', 'a'].map((invoice) => ({ invoice }) as ChargeRecord);
  expect(await service.nextPayment('gold', charges)).toBe(null);
  await service.subscribe(choose(offer('gold', { plans: [newPlan({ stripePlanId: 'yearly', interval: 'year' })] })));
  expect(await service.nextPayment('gold', charges)).toEqual(new Date(200_000));
  await database.update(subscriptionCopies(copies()[0][0].id as string, 'anna')[1], { planId: 'yearly' });
  expect(await service.nextPayment('gold', charges)).toBe(null); // paid by what was left of the month
});

test('a new price is told to the provider in cents, and after a refusal the product is not made twice', async () => {
  const asked: object[] = [];
  let refuses = true;
  const cloud = {
    '/product/add': (body: object) => ({ id: `prod_${asked.push(body)}` }),
    '/product/addplan': (body: object) => {
      asked.push(body);
      if (refuses) throw new Error('No.');
      return { id: 'plan_1' };
    },
  };
  await open({ cloud }, { [`${LOCATION.path}/north`]: { currency: 'aud' } });
  const pricing = TestBed.inject(PricingService);
  const subscribable = offer('gold', { amount: 19.99, stripePlanId: '', availableAt: 'north' });
  await expect(pricing.createProduct('gold', subscribable)).rejects.toThrow();
  refuses = false;
  await pricing.createProduct('gold', subscribable);
  expect(subscribable).toMatchObject({ stripeProductId: 'prod_1', stripePlanId: 'plan_1' });
  const plan = { productid: 'prod_1', currency: 'aud', interval: 'month', amount: 1999, nickname: 'gold month 19.99' };
  expect(asked).toEqual([{ name: 'gold' }, plan, plan]);
});
