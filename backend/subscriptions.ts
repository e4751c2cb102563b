import type { Proration } from '../src/records/cloud-routes';
import { completed } from '../src/records/kind';
import { LOCATION, type LocationRecord } from '../src/records/location';
import { SUBSCRIBABLE, type Subscribable, type SubscribablePlan } from '../src/records/subscribable';
import { type Subscription, subscriptionCopies, SUBSCRIPTIONS } from '../src/records/subscription';
import { type GroupMembership, membershipsPath, userPath, type UserRecord } from '../src/records/user';
import { USER_GROUP } from '../src/records/user-group';
import { passesAudience } from '../src/rules/audience';
import { servingLocation } from '../src/rules/locations';
import { type Choice, grantedGroups, groupsToLeave, newSubscription, ownMembership, planOf, plansOpenTo } from '../src/rules/subscriptions';
import type { Context, Kept, Records } from './context';
import { DatabaseError } from './firestore/types';
import { HttpError } from './http';
import { askFor, finishOpen } from './payments/open';
import { isMember } from './segments';
import { oneByOne } from './turns';

interface Offer {
  subscribable: Subscribable;
  plan: SubscribablePlan;
}

/** What is billed under a plan of the card provider. */
export function offerOf(own: Records, planId: string): Offer | null {
  for (const stored of own.readList<Subscribable>(SUBSCRIBABLE.path)) {
    const subscribable = completed(SUBSCRIBABLE.blank(), stored);
    const plan = planOf(subscribable, planId);
    if (plan) return { subscribable, plan };
  }
  return null;
}

/** What a customer may choose himself, with the plans that are open to him. Who `held` something already may move within it. */
export function offeredTo(own: Records, uid: string, planId: string, held?: Subscription): Subscribable {
  const groups = own.ids(membershipsPath(uid));
  const viewer = { platforms: [], signedIn: true, location: null, groups };
  const offer = offerOf(own, planId);
  if (offer) {
    const { subscribable, plan } = offer;
    const { archived, requiredGroups, restrictedGroups } = subscribable;
    const plans = plansOpenTo(subscribable, viewer);
    const open = held
      ? held.subscribableId === subscribable.id && plan.allowUserChange
      : !archived && passesAudience({ requiredGroups, restrictedGroups }, viewer);
    if (open && (!plans || plans.includes(plan))) return { ...subscribable, plans };
  }
  throw new HttpError(403, 'This plan is not offered to you.');
}

/** How staff have decided that a move to this plan is settled within a period. */
export const prorationOf = (own: Records, planId: string): Proration =>
  offerOf(own, planId)?.plan.prorationBehaviour ?? 'create_prorations';

/** The records of a billing. There is one, but customers could forge others once: that of the server comes first. */
export const recordsOf = (own: Records, billing: string): Kept<Subscription>[] =>
  own
    .readList<Subscription>(SUBSCRIPTIONS, { where: [['subscriptionId', '==', billing]] })
    .sort((one, other) => +(other.id === billing) - +(one.id === billing));

/** Those of one customer. What he has forged is ended at once, and not read again: he may have made it large. */
const runningOf = (own: Records, field: 'uid' | 'customerId', customer: string): Kept<Subscription>[] =>
  own.readList<Subscription>(SUBSCRIPTIONS, {
    where: [
      [field, '==', customer],
      ['status', '==', 'active'],
    ],
  });

/** By customer: what he leaves with one subscription he may just be joining with another. */
const inTurn = oneByOne();

/** As the app does it, which may be gone by now. */
export async function storeSubscription({ own, clock }: Context, uid: string, choice: Choice, billing: string): Promise<void> {
  const user = own.read<UserRecord>(userPath(uid)) as UserRecord;
  const { subscribable } = choice;
  const memberships = grantedGroups(subscribable).flatMap(
    (group) => (group === subscribable.id ? ownMembership(subscribable) : own.read<GroupMembership>(`${USER_GROUP.path}/${group}`)) ?? [],
  );
  const location = servingLocation(own.readList<LocationRecord>(LOCATION.path), user.activeLocation);
  await inTurn(uid, () =>
    own.batch((batch) => {
      const subscription = { ...newSubscription(user, location, choice, billing, clock.now()), id: billing };
      for (const path of subscriptionCopies(billing, uid)) batch.replace(path, subscription);
      for (const one of memberships) batch.replace(`${membershipsPath(uid)}/${one.id}`, one);
    }),
  );
}

/** A subscription lasts as long as its customer is billed for it, and is on the plan that he pays, whoever has written the record. */
export async function holdToBilling({ own, payments, clock }: Context, id: string, uid: string): Promise<void> {
  const copies = subscriptionCopies(id, uid).filter((path) => own.documents.get(path));
  const running = copies.map((path) => own.read(path) as Subscription).filter(({ status }) => status === 'active');
  if (!running.length) return;
  const billing = await payments.billing(String(running[0].subscriptionId));
  const sold = billing && offerOf(own, billing.plan)?.subscribable.id;
  const isHis = billing?.active && billing.customer === own.read<UserRecord>(userPath(uid))?.stripeCustomerId;
  if (isHis && running.every(({ subscribableId }) => !sold || subscribableId === sold)) {
    const planId = billing.plan;
    if (running.some((record) => record.planId !== planId))
      await own.batch((batch) => copies.forEach((path) => batch.update(path, { planId })));
    return;
  }
  await inTurn(uid, async () => {
    await own.batch((batch) => {
      for (const group of groupsToLeave({ ...running[0], id }, runningOf(own, 'uid', uid)))
        if (isMember(own, uid, group)) batch.remove(`${membershipsPath(uid)}/${group}`);
    });
    for (const path of copies)
      await own.update(path, { status: 'cancelled', cancelledDate: clock.now() }).catch((error: unknown) => {
        if (!(error instanceof DatabaseError && error.status === 'INVALID_ARGUMENT')) throw error;
        return own.remove(path); // its customer has filled it: it takes no more
      });
  });
}

const OPEN_CHANGES = 'openBillingChanges';

/** Changes what a customer is billed for, and brings his records in line with it. */
export async function changeBilling(context: Context, customer: string, change: () => Promise<void>): Promise<void> {
  const { own } = context;
  const path = `${OPEN_CHANGES}/${own.newId()}`;
  await askFor(own, path, { customer }, change);
  await holdAll(context, customer);
  await own.remove(path);
}

async function holdAll(context: Context, customer: string): Promise<void> {
  for (const { id, uid } of runningOf(context.own, 'customerId', customer)) await holdToBilling(context, id, uid);
}

export const finishBillingChanges = (context: Context): Promise<void> =>
  finishOpen(context, OPEN_CHANGES, (id) => {
    const { customer = id } = context.own.read<{ customer?: string }>(`${OPEN_CHANGES}/${id}`) ?? {}; // an older server names it by its customer
    return holdAll(context, customer);
  });
