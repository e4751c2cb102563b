import type { AudienceLists } from '../records/kind';
import type { ShippingAddress } from '../records/order';
import type { PlanInterval } from '../records/payment';
import { newPlan, type Subscribable, type SubscribablePlan } from '../records/subscribable';
import type { Subscription, SubscriptionSettings } from '../records/subscription';
import { FAILED } from '../records/subscription-payment';
import { givesPower, type GroupMembership, type UserRecord } from '../records/user';
import { passesAudience, type Viewer } from './audience';
import { byIndex } from './by-index';
import { DAY } from './duration';
import { round } from './money';
import moment from './time';
import { textIn } from './untrusted';
import { nextStatus, type Step } from './workflow';

/** A subscribable is offered at one location, where other records name a list. */
const subscribableAudience = ({ availableAt, ...subscribable }: Subscribable): AudienceLists => ({
  ...subscribable,
  availableAt: [availableAt ?? ''],
});

/** The plans that somebody can choose, in the order of the staff, with the one that he has; null where there is but the simple price. */
export const plansOpenTo = (
  { plans }: Pick<Subscribable, 'plans'>,
  { groups }: Pick<Viewer, 'groups'>,
  heldPlan: string | null = null,
): SubscribablePlan[] | null =>
  plans?.filter(({ requiredGroups, restrictedGroups, archived, stripePlanId }) => {
    const viewer = { platforms: [], signedIn: true, location: null, groups };
    return (heldPlan && stripePlanId === heldPlan) || (!archived && passesAudience({ requiredGroups, restrictedGroups }, viewer));
  }) ?? null;

/** The running subscription to a subscribable. */
export const subscriptionTo = (subscriptions: readonly Subscription[], subscribableId: string | null): Subscription | undefined =>
  subscriptions.find((subscription) => subscription.subscribableId === subscribableId && subscription.status === 'active');

/** What somebody can still subscribe to, in the order of the staff; with a group only what is in it. */
export const subscribablesOpenTo = (
  subscribables: readonly Subscribable[],
  held: readonly Subscription[],
  viewer: Viewer,
  group: string | null = null,
): Subscribable[] =>
  byIndex(subscribables).filter(
    (subscribable) =>
      !subscriptionTo(held, subscribable.id) &&
      (group === null || subscribable.groupId === group) &&
      !subscribable.archived &&
      passesAudience(subscribableAudience(subscribable), viewer),
  );

export type SubscriptionState = 'running' | 'paused' | 'cancelled';

/** Staff pause one subscription, or all at once; a cancelled one is no longer paused. */
export function subscriptionState(
  { status, manualPause }: Pick<Subscription, 'status' | 'manualPause'>,
  settings: Pick<SubscriptionSettings, 'allPaused'> | null,
): SubscriptionState {
  if (status === 'cancelled') return 'cancelled';
  return manualPause || settings?.allPaused ? 'paused' : 'running';
}

/** How the card provider calls a plan, so that people find it there: "gold month 19.5". */
export const planNickname = (name: string | null, interval: PlanInterval, price: number): string => `${name ?? ''} ${interval} ${price}`;

/** The simple price as the first of several plans. Whoever has subscribed to it has this plan. */
export const simplePlan = (subscribable: Subscribable): SubscribablePlan =>
  newPlan({
    name: subscribable.title,
    description: subscribable.description,
    interval: subscribable.interval,
    price: subscribable.amount,
    taxIncluded: subscribable.gst === 'inclusive',
    requiredGroups: subscribable.requiredGroups,
    restrictedGroups: subscribable.restrictedGroups,
    stripePlanId: subscribable.stripePlanId,
  });

/** What somebody pays; the simple price counts as a plan. */
export const planOf = (subscribable: Subscribable, planId: string): SubscribablePlan | undefined =>
  [...(subscribable.plans ?? []), simplePlan(subscribable)].find(({ stripePlanId }) => stripePlanId === planId);

/** "$89/month" */
export const rate = (price: number, interval: PlanInterval | null): string => `$${price}/${interval ?? 'month'}`;

/** What it costs, for who can choose among these plans. */
export const ratesOf = (subscribable: Subscribable, plans: readonly SubscribablePlan[] | null): string =>
  (plans ?? [simplePlan(subscribable)]).map(({ price, interval }) => rate(price, interval)).join(', ');

/** What a customer pays at once when he moves to another plan. Empty for what waits until his next bill. */
export function termsOfChange(from: SubscribablePlan | undefined, { interval, price, prorationBehaviour }: SubscribablePlan): string {
  if (!from) return '';
  const paysMore = prorationBehaviour === 'always_invoice' && price > from.price;
  if (from.interval === interval) return paysMore ? 'The difference until the next bill is paid today.' : '';
  const rest =
    prorationBehaviour === 'none' ? '. What is left of the present plan is not paid back.' : ', less what is left of the present plan.';
  return `$${price} is paid today${rest}`;
}

/** The tax in a simple price as customers read it: a tenth, or nothing. */
export const taxInPrice = ({ gst, amount }: Pick<Subscribable, 'gst' | 'amount'>): number => (gst === 'inclusive' ? round(amount / 10) : 0);

/** What somebody has chosen to subscribe to. */
export interface Choice {
  /** Its plans are those that were open to him. */
  subscribable: Subscribable;
  planId: string;
  customerId: string;
  shippingAddress: ShippingAddress | null;
}

export const newSubscription = (
  user: UserRecord,
  location: string | null,
  { subscribable, ...choice }: Choice,
  subscriptionId: string,
  created: Date,
): Subscription => ({
  id: null,
  uid: user.uid,
  email: user.email,
  firstName: user.firstName ?? null,
  lastName: user.lastName ?? null,
  photo: user.photo ?? null,
  subscriptionId,
  ...choice,
  status: 'active',
  subscribable,
  subscribableId: subscribable.id as string,
  subscribableTitle: subscribable.title,
  created,
  location,
  manualPause: false,
});

/** What makes a subscriber a member of the group with the subscribable's id. */
export const ownMembership = ({ id, title }: Pick<Subscribable, 'id' | 'title'>): GroupMembership => ({
  id,
  name: title ?? '',
  index: 0,
  type: 'subscription',
});

/** The groups whose members subscribers are: the subscribable's own, and the one that it names. A purchase never gives a role. */
export const grantedGroups = (subscribable: Pick<Subscribable, 'id' | 'addToGroup'> | null): string[] =>
  [...new Set([subscribable?.id, subscribable?.addToGroup].map(textIn))].filter((group) => !!group && !givesPower(group)) as string[];

/** The groups that somebody leaves with a subscription: what another running one grants too, he keeps. */
export function groupsToLeave(ended: Subscription, subscriptions: readonly Subscription[]): string[] {
  const others = subscriptions.filter(({ id, status }) => id !== ended.id && status === 'active');
  const kept = new Set(others.flatMap(({ subscribable }) => grantedGroups(subscribable)));
  return grantedGroups(ended.subscribable).filter((group) => !kept.has(group));
}

/** The steps of a payment in their order; a refused one stands at the last. */
export const paymentSteps = (settings: Pick<SubscriptionSettings, 'subscriptionPaymentStatus'> | null): string[] => [
  ...(settings?.subscriptionPaymentStatus ?? []).map(({ name }) => name ?? ''),
  FAILED,
];

/** A refused payment goes straight to the archive, and one at a step that no longer exists begins anew. */
export function nextPaymentStep(steps: readonly Step[], status: string | null): Step | 'archive' {
  const configured = steps.filter(({ name }) => name !== FAILED);
  if (status === FAILED) return 'archive';
  return nextStatus(configured, status) ?? configured[0] ?? 'archive';
}

/** The period after so many others. Counting from the first day keeps a start on the 31st from slipping to the 28th for good. */
export function billingPeriod(since: Date, before: number, interval: PlanInterval): { start: Date; end: Date } {
  const after = (periods: number) => moment.utc(since).add(periods, interval).toDate();
  return { start: after(before), end: after(before + 1) };
}

/** Whether somebody still pays by such periods, some days longer or shorter. */
export const isPeriodOf = (interval: PlanInterval | null, start: Date, end: Date): boolean =>
  Math.abs(+billingPeriod(start, 0, interval ?? 'month').end - +end) < 4 * DAY;
