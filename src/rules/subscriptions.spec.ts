import { newPlan, SUBSCRIBABLE, type Subscribable } from '../records/subscribable';
import type { Subscription } from '../records/subscription';
import type { Viewer } from './audience';
import {
  billingPeriod,
  grantedGroups,
  groupsToLeave,
  plansOpenTo,
  simplePlan,
  subscribablesOpenTo,
  subscriptionState,
  subscriptionTo,
  termsOfChange,
} from './subscriptions';

const viewer = (...groups: string[]): Viewer => ({ platforms: ['ios'], signedIn: true, location: 'north', groups });
const offer = (id: string, more: Partial<Subscribable> = {}): Subscribable => ({
  ...SUBSCRIBABLE.blank(),
  id,
  title: id,
  availableAt: 'north',
  ...more,
});
const held = (id: string, more: Partial<Subscribable> = {}, status: Subscription['status'] = 'active') =>
  ({ id: `s-${id}`, status, subscribableId: id, subscribable: offer(id, more) }) as Subscription;

it.each([
  ['visitor', viewer(), null, 'open'],
  ['student', viewer('students'), null, 'open student'],
  ['who has an old plan', viewer(), 'old', 'open old'],
  ['who has left the students', viewer('banned'), 'student', 'student'],
])('offers plans to a %s', (_, who, plan, found) => {
  const plans = [
    newPlan({ stripePlanId: 'open', restrictedGroups: ['banned'] }),
    newPlan({ stripePlanId: 'student', requiredGroups: ['students'] }),
    newPlan({ stripePlanId: 'old', archived: true }),
  ];
  const stored = structuredClone(plans);
  expect(plansOpenTo({ plans }, who, plan)?.map(({ stripePlanId }) => stripePlanId)).toEqual(found.split(' '));
  expect(plans).toEqual(stored);
});

it('tells no plans from a simple price', () => {
  expect([plansOpenTo({ plans: null }, viewer()), plansOpenTo({ plans: [] }, viewer())]).toEqual([null, []]);
  const plan = simplePlan(offer('gold', { amount: 19.5, interval: 'week', gst: 'notApplicable', stripePlanId: 'p' }));
  expect(plan).toMatchObject({ name: 'gold', price: 19.5, interval: 'week', taxIncluded: false, allowUserChange: true, stripePlanId: 'p' });
});

it('offers what is for the customer, where he is, and what he has not got yet', () => {
  const all = [
    offer('late', { index: 5, groupId: 'gym' }),
    offer('first', { index: 1 }),
    offer('mine', { groupId: 'gym' }),
    offer('ended', { index: 7 }),
    offer('archived', { archived: true }),
    offer('south', { availableAt: 'south' }),
    offer('nowhere', { availableAt: null }),
    offer('club', { requiredGroups: ['club'] }),
  ];
  const mine = [held('mine'), held('ended', {}, 'cancelled')];
  const names = (group?: string) => subscribablesOpenTo(all, mine, viewer(), group).map(({ id }) => id);
  expect([names(), names('gym'), names('gone')]).toEqual([['first', 'late', 'ended'], ['late'], []]);
  expect([subscriptionTo(mine, 'mine')?.id, subscriptionTo(mine, 'ended')]).toEqual(['s-mine', undefined]);
});

it.each([
  ['active', false, false, 'running'],
  ['active', true, false, 'paused'],
  ['active', false, true, 'paused'],
  ['cancelled', true, true, 'cancelled'],
] as const)('%s, paused %s, all paused %s: %s', (status, manualPause, allPaused, state) => {
  expect(subscriptionState({ status, manualPause }, { allPaused })).toBe(state);
});

it.each(['staff', 'manager', 'director', 'developer', 'staff-north'])('never sells the role %s, and takes it from nobody', (role) => {
  expect(grantedGroups(offer('gold', { addToGroup: role }))).toEqual(['gold']);
  expect(groupsToLeave(held('gold', { addToGroup: role }), [])).toEqual(['gold']);
});

it('keeps the groups that another running subscription grants', () => {
  const ended = held('gold', { addToGroup: 'members' });
  const leave = (...others: Subscription[]) => groupsToLeave(ended, [ended, ...others]);
  expect(leave()).toEqual(['gold', 'members']);
  expect(leave(held('silver', { addToGroup: 'members' }))).toEqual(['gold']);
  expect(leave(held('silver', { addToGroup: 'members' }, 'cancelled'))).toEqual(['gold', 'members']);
  expect(leave({ ...ended, id: 'twice' })).toEqual([]);
});

it.each([
  ['month', 'none', ''],
  ['month', 'always_invoice', 'The difference until the next bill is paid today.'],
  ['year', 'none', '$800 is paid today. What is left of the present plan is not paid back.'],
  ['year', 'create_prorations', '$800 is paid today, less what is left of the present plan.'],
] as const)('names what is paid at once after a move from a month to a %s, proration: %s', (interval, prorationBehaviour, terms) => {
  expect(termsOfChange(newPlan({ interval: 'month' }), newPlan({ interval, prorationBehaviour, price: 800 }))).toBe(terms);
});

it('keeps the day of the month over short months', () => {
  const since = new Date('2027-01-31T10:00:00Z');
  const days = [0, 1, 2].map((before) => billingPeriod(since, before, 'month').start.toISOString().slice(0, 10));
  expect(days).toEqual(['2027-01-31', '2027-02-28', '2027-03-31']);
});
