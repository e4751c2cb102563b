import { setTimeout as pause } from 'node:timers/promises';
import { newPlan, SUBSCRIBABLE, type Subscribable } from '../src/records/subscribable';
import { customerSubscriptionsPath, type Subscription, subscriptionCopies, SUBSCRIPTIONS } from '../src/records/subscription';
import { newRewardRule, REWARD_PROGRAM, rewardCountsPath } from '../src/records/reward-program';
import { blankUser, membershipsPath, userPath } from '../src/records/user';
import { USER_GROUP } from '../src/records/user-group';
import { billingPeriod } from '../src/rules/subscriptions';
import type { Disk } from './firestore/documents';
import { billingCalls } from './functions/cards';
import { userCalls } from './functions/users';
import { startJobs } from './jobs/jobs';
import { business, time } from './jobs/testing';
import { heldUnits } from './sales/results';
import { recordsOf } from './subscriptions';

/** Gold costs 89, the students among its customers 59; an old price of 20 has been archived. Silver costs 5. */
async function club(disk?: Disk) {
  const context = business(disk);
  const { own, payments } = context;
  const jobs = startJobs(context);
  const customerId = await payments.createCustomer('ann', 'ann@example.com');
  await payments.addCard(customerId, payments.typeCard('4242424242424242'));
  await own.replace(userPath('ann'), { ...blankUser('ann', 'ann@example.com', time), stripeCustomerId: customerId });
  const plan = async (product: string, price: number) =>
    payments.addPlan({ product, amount: price * 100, currency: 'aud', interval: 'month', nickname: '' });
  const [gold, silver] = [await payments.addProduct('gold'), await payments.addProduct('silver')];
  const [full, students, old, cheap] = [await plan(gold, 89), await plan(gold, 59), await plan(gold, 20), await plan(silver, 5)];
  const plans = [{}, { requiredGroups: ['students'] }, { archived: true }].map((more, index) =>
    newPlan({ ...more, stripePlanId: [full, students, old][index] }),
  );
  const offers: Partial<Subscribable>[] = [{ stripePlanId: full, plans }, { stripePlanId: cheap }];
  for (const [index, id] of ['gold', 'silver'].entries())
    await own.replace(`${SUBSCRIBABLE.path}/${id}`, { ...SUBSCRIBABLE.blank(), title: id, ...offers[index] });
  const call = (operation: 'subscribeToPlan' | 'editPlan' | 'unsubscribeToPlan', body: object) =>
    Promise.resolve(billingCalls[operation]({ uid: 'ann', body: { customerId, ...body } }, context) as Promise<{ id: string }>).then(
      null,
      (error: Error) => error.message as never,
    );
  const states = () =>
    [SUBSCRIPTIONS, customerSubscriptionsPath('ann')].map((path) =>
      own.readList<Subscription>(path).map(({ status, planId, subscribableId }) => [subscribableId, planId, status]),
    );
  const groups = () => own.readList(membershipsPath('ann')).map(({ id }) => id);
  return { ...context, jobs, customerId, full, students, old, cheap, call, states, groups };
}

it('stores a subscription as its billing begins, on plans that are offered alone, and ends it with the billing', async () => {
  const { own, payments, jobs, full, students, old, cheap, call, states, groups } = await club();
  for (const planId of [students, old, 'plan_1']) expect(await call('subscribeToPlan', { planId })).toMatch(/not offered/);
  const { id: subscriptionId } = await call('subscribeToPlan', { planId: full });
  const both = (...state: string[]) => [[state], [state]];
  expect([states(), groups()]).toEqual([both('gold', full, 'active'), ['gold']]);
  expect(await call('subscribeToPlan', { planId: full })).toMatch(/already subscribed/);
  for (const newPlanId of [students, old, cheap]) expect(await call('editPlan', { subscriptionId, newPlanId })).toMatch(/not offered/);
  await own.replace(`${membershipsPath('ann')}/students`, {});
  const changePlan = vi.spyOn(payments, 'changePlan');
  await call('editPlan', { subscriptionId, oldPlanId: full, newPlanId: students, prorationBehaviour: 'create_prorations' });
  expect(changePlan).toHaveBeenCalledWith(subscriptionId, students, 'none'); // as staff have set up the plan
  expect(states()).toEqual(both('gold', students, 'active'));
  await call('unsubscribeToPlan', { planId: students, subscriptionId });
  expect([states(), groups()]).toEqual([both('gold', students, 'cancelled'), ['students']]);
  await jobs.stop();
});

it('keeps who moves from one subscription to another in the group that both give', async () => {
  const slow: Disk = { read: () => [], write: () => pause(5), deletions: () => [], forget() {} };
  const { own, jobs, full, cheap, call, groups } = await club(slow);
  for (const id of ['gold', 'silver']) await own.update(`${SUBSCRIBABLE.path}/${id}`, { addToGroup: 'members' });
  await own.replace(`${USER_GROUP.path}/members`, USER_GROUP.blank());
  const { id: subscriptionId } = await call('subscribeToPlan', { planId: full });
  await Promise.all([call('subscribeToPlan', { planId: cheap }), call('unsubscribeToPlan', { planId: full, subscriptionId })]);
  expect(groups()).toEqual(['members', 'silver']);
  await jobs.stop();
});

it('makes nobody a director who subscribes to something of that name', async () => {
  const { own, jobs, full, call, groups } = await club();
  await own.replace(`${SUBSCRIBABLE.path}/director`, { ...own.read<Subscribable>(`${SUBSCRIBABLE.path}/gold`), addToGroup: 'staff' });
  await own.replace(`${USER_GROUP.path}/staff`, USER_GROUP.blank());
  await own.remove(`${SUBSCRIBABLE.path}/gold`);
  expect(await call('subscribeToPlan', { planId: full })).toHaveProperty('id');
  expect(groups()).toEqual([]);
  await jobs.stop();
});

it('takes no subscription for true that nobody is billed for, or for something else', async () => {
  const { own, jobs, cheap, full, call, states, customerId } = await club();
  const { id: subscriptionId } = await call('subscribeToPlan', { planId: cheap });
  const stored = own.read<Subscription>(`${SUBSCRIPTIONS}/${subscriptionId}`);
  await own.update(`${SUBSCRIPTIONS}/${subscriptionId}`, { planId: full });
  await own.replace(`${SUBSCRIPTIONS}/a`, { ...stored, subscribableId: 'gold' });
  await own.replace(`${SUBSCRIPTIONS}/b`, { ...stored, subscriptionId: 'sub_1', customerId, subscribable: null });
  await own.replace(`${SUBSCRIPTIONS}/c`, { ...stored, subscriptionId: 'sub_2', subscribable: { id: { id: 1 }, addToGroup: 'a/b' } });
  await jobs.stop();
  expect(recordsOf(own, subscriptionId).map(({ id }) => id)).toEqual([subscriptionId, 'a']);
  expect(states()[0].sort()).toEqual([
    ['gold', cheap, 'cancelled'],
    ['silver', cheap, 'active'],
    ['silver', cheap, 'cancelled'],
    ['silver', cheap, 'cancelled'],
  ]);
});

it('gives for each paid bill what the reward programmes promise, and a subscription that a crash has left out its record', async () => {
  const { own, clock, payments, jobs, customerId, full, call, states } = await club();
  const rule = newRewardRule({ type: 'earner', earnerAssetType: 'subscribable', selectedAssetId: 'gold', earns: 3 });
  await own.replace(`${REWARD_PROGRAM.path}/stamps`, { ...REWARD_PROGRAM.blank(), rewardProgramAssetConfigs: [rule] });
  const since = clock.now();
  const { id } = await call('subscribeToPlan', { planId: full });
  for (const path of subscriptionCopies(id, 'ann')) await own.remove(path);
  const stamps = async (days: number) => {
    clock.advance(days * 24 * 3600_000);
    for (let minute = 0; minute < 2; minute++) await jobs.tick();
    return heldUnits(own, 'ann')['stamps'];
  };
  expect([await stamps(0), states()[0]]).toEqual([3, [['gold', full, 'active']]]);
  const { passTime } = payments;
  const passing = vi.spyOn(payments, 'passTime').mockImplementationOnce(async () => {
    await pause(50); // the day's work goes on without the provider
    await passTime();
  });
  expect(await stamps(62)).toBe(9);

  // A period ends while the provider still tells of other bills.
  clock.advance(+billingPeriod(since, 2, 'month').end - +clock.now() - 2000);
  passing.mockImplementationOnce(async () => {
    await passTime();
    clock.advance(5000);
  });
  const source = (await payments.customer(customerId)).default_source as string;
  await payments.charge({
    customer: customerId,
    source,
    amount: 100,
    currency: 'aud',
    metadata: { type: 'product', location: null, uid: 'ann' },
    paidFor: 'order',
  });
  expect(await stamps(0)).toBe(12);
  await jobs.stop();
});

it('follows the bills of everybody, also of a customer whose own records take no more', async () => {
  const { own, payments, clock, jobs, full, call } = await club();
  const rule = newRewardRule({ type: 'earner', earnerAssetType: 'subscribable', selectedAssetId: 'gold', earns: 3 });
  await own.replace(`${REWARD_PROGRAM.path}/stamps`, { ...REWARD_PROGRAM.blank(), rewardProgramAssetConfigs: [rule] });
  await call('subscribeToPlan', { planId: full });
  clock.advance(1000);
  const stripeCustomerId = await payments.createCustomer('ben', 'ben@example.com');
  await payments.addCard(stripeCustomerId, payments.typeCard('4242424242424242'));
  await own.replace(userPath('ben'), { ...blankUser('ben', 'ben@example.com', time), stripeCustomerId });
  await own.replace(rewardCountsPath('ben'), { ['x'.repeat(2 ** 20 - 10)]: 1 });
  await payments.subscribe(stripeCustomerId, full);
  await jobs.tick();
  expect(heldUnits(own, 'ann')['stamps']).toBe(3);
  await jobs.stop();
});

it('ends a subscription with its account, and gives one back that is billed all the same', async () => {
  const { jobs, cheap, call, states, ...context } = await club();
  const { own, payments } = context;
  const { id } = await call('subscribeToPlan', { planId: cheap });
  for (const path of subscriptionCopies(id, 'ann')) await own.update(path, { status: 'cancelled' });
  expect(await call('subscribeToPlan', { planId: cheap })).toEqual({ id });
  expect([states()[0], (await payments.charges({ limit: 9 })).data.length]).toEqual([[['silver', cheap, 'active']], 1]);
  await userCalls.deleteUser({ uid: 'max', body: { uid: 'ann' } }, context);
  await jobs.stop();
  expect(states()).toEqual([[['silver', cheap, 'cancelled']], []]);
});

it('ends a subscription with its billing also when the answer of the card provider was lost, and another one ends meanwhile', async () => {
  const { payments, jobs, full, cheap, call, states, groups } = await club();
  const { id: subscriptionId } = await call('subscribeToPlan', { planId: full });
  await call('subscribeToPlan', { planId: cheap });
  await jobs.settled();
  const { unsubscribe } = payments;
  let late: Promise<void> | undefined;
  vi.spyOn(payments, 'unsubscribe').mockImplementationOnce(async (...given) => {
    await pause(20);
    late = pause(20).then(() => unsubscribe(...given));
    throw new Error('No connection.');
  });
  const ending = [call('unsubscribeToPlan', { planId: full, subscriptionId }), call('unsubscribeToPlan', { planId: cheap })];
  expect(await Promise.all(ending)).toEqual(['No connection.', undefined]);
  await late;
  await jobs.tick();
  expect([
    states()
      .flat()
      .map(([, , status]) => status),
    groups(),
  ]).toEqual([Array(4).fill('cancelled'), []]);
  await jobs.stop();
});

it('ends it a minute later, though the provider is silent about another one, and removes what its customer has filled', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { own, payments, jobs, full, call, groups } = await club();
  const { id: subscriptionId } = await call('subscribeToPlan', { planId: full });
  const filled = (uid: string, billing: string) => {
    const text = 'x'.repeat(2 ** 20 - 93 - `${uid}${uid}${billing}${full}`.length);
    return { uid, customerId: uid, subscriptionId: billing, planId: full, subscribableId: 'gold', status: 'active', text };
  };
  const [desk, his] = subscriptionCopies(subscriptionId, 'ann');
  await own.replace(his, filled('ann', subscriptionId));
  await jobs.settled();
  const { unsubscribe, billing } = payments;
  vi.spyOn(payments, 'unsubscribe').mockImplementationOnce(async (...given) => {
    await unsubscribe(...given);
    throw new Error('No connection.');
  });
  await call('unsubscribeToPlan', { planId: full, subscriptionId });
  const asking = vi.spyOn(payments, 'billing').mockImplementation(async (id) => {
    if (id === 'sub_1') throw new Error('No connection.');
    return billing(id);
  });
  await own.replace(`${SUBSCRIPTIONS}/ben`, filled('ben', 'sub_1'));
  await own.replace('openBillingChanges/ben', {}); // comes first
  await jobs.tick();
  expect([groups(), own.ids(SUBSCRIPTIONS, { where: [['status', '==', 'active']] })]).toEqual([[], ['ben']]);
  asking.mockRestore();
  await jobs.tick();
  expect([own.ids(SUBSCRIPTIONS), own.read(desk), own.read(his)]).toMatchObject([[subscriptionId], { status: 'cancelled' }, null]);
  await jobs.stop();
});
