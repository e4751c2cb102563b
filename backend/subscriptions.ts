import { completed } from '../src/records/kind';
import { LOCATION, type LocationRecord } from '../src/records/location';
import { SUBSCRIBABLE, type Subscribable } from '../src/records/subscribable';
import { type Subscription, subscriptionCopies, SUBSCRIPTIONS } from '../src/records/subscription';
import { type GroupMembership, membershipsPath, userPath, type UserRecord } from '../src/records/user';
import { USER_GROUP } from '../src/records/user-group';
import { passesAudience } from '../src/rules/audience';
import { servingLocation } from '../src/rules/locations';
import {
  type Choice,
  grantedGroups,
  groupsToLeave,
  newSubscription,
  ownMembership,
  plansOpenTo,
  simplePlan,
} from '../src/rules/subscriptions';
import type { Context, Records } from './context';
import { HttpError } from './http';

/** What a plan of the card provider belongs to. */
function subscribableOf(own: Records, plan: string): Subscribable | null {
  const stored = own
    .readList<Subscribable>(SUBSCRIBABLE.path)
    .find(({ stripePlanId, plans }) => [stripePlanId, ...(plans ?? []).map((one) => one.stripePlanId)].includes(plan));
  return stored ? completed(SUBSCRIBABLE.blank(), stored) : null;
}

/**
 * What a customer may choose himself: a plan that is open to his groups, or with `held` another one of what he has. Null for a plan that
 * belongs to nothing: it makes nobody a member.
 */
export function offeredTo(own: Records, uid: string, plan: string, held?: Subscription): Subscribable | null {
  const found = subscribableOf(own, plan);
  const mine = held?.subscribableId;
  if (!found && !mine) return null;
  const groups = own.readList(membershipsPath(uid)).map(({ id }) => id as string);
  const viewer = { platforms: [], signedIn: true, location: null, groups };
  const plans = found && plansOpenTo(found, viewer);
  const chosen = found && (plans ?? [simplePlan(found)]).find(({ stripePlanId }) => stripePlanId === plan);
  const { archived, requiredGroups, restrictedGroups } = found ?? {};
  const open = mine
    ? found?.id === mine && chosen?.allowUserChange
    : !archived && passesAudience({ requiredGroups, restrictedGroups }, viewer);
  if (!found || !chosen || !open) throw new HttpError(403, 'This plan is not offered to you.');
  return { ...found, plans };
}

/** As the app does it, which may be gone by now. */
export async function storeSubscription({ own, clock }: Context, uid: string, choice: Choice, billing: string): Promise<void> {
  const user = own.read<UserRecord>(userPath(uid)) as UserRecord;
  const { subscribable } = choice;
  const others = grantedGroups(subscribable).filter((group) => group !== subscribable.id);
  const groups = others.map((group) => own.read<GroupMembership>(`${USER_GROUP.path}/${group}`)).filter((group) => group !== null);
  const location = servingLocation(own.readList<LocationRecord>(LOCATION.path), user.activeLocation);
  await own.batch((batch) => {
    const subscription = { ...newSubscription(user, location, choice, billing, clock.now()), id: billing };
    for (const path of subscriptionCopies(billing, uid)) batch.replace(path, subscription);
    for (const one of [ownMembership(subscribable), ...groups]) batch.replace(`${membershipsPath(uid)}/${one.id}`, one);
  });
}

/** A subscription lasts as long as its customer is billed for it, whoever has written the record. */
export async function holdToBilling({ own, payments, clock }: Context, id: string, uid: string): Promise<void> {
  const copies = subscriptionCopies(id, uid).filter((path) => own.documents.get(path));
  const claims = copies.map((path) => own.read<Subscription>(path)).filter((record) => record?.status === 'active');
  const user = own.read<UserRecord>(userPath(uid));
  const [claim] = claims;
  if (!claim || !user) return;
  const billing = await payments.billing(String(claim.subscriptionId));
  const offer = billing && subscribableOf(own, billing.plan);
  const isHis = billing?.customer === user.stripeCustomerId && (!offer || claims.every((record) => record?.subscribableId === offer.id));
  if (isHis && (billing.active || claim.manualPause)) {
    const planId = billing.plan;
    if (claims.some((record) => record?.planId !== planId))
      await own.batch((batch) => copies.forEach((path) => batch.update(path, { planId })));
    return;
  }
  await own.batch((batch) => copies.forEach((path) => batch.update(path, { status: 'cancelled', cancelledDate: clock.now() })));
  const others = own.readList<Subscription>(SUBSCRIPTIONS, { where: [['uid', '==', uid]] }).filter(({ subscribable }) => subscribable);
  const left = claim.subscribable ? groupsToLeave(claim, others) : [];
  await own.batch((batch) => left.forEach((group) => batch.remove(`${membershipsPath(uid)}/${group}`)));
}
