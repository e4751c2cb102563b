import { type ContentEngagement, engagementPath } from '../src/records/content';
import type { NotificationTarget } from '../src/records/notification';
import { cartPath } from '../src/records/order';
import { rewardCountsPath } from '../src/records/reward-program';
import { membershipsPath, TEAM, USERS, type UserRecord } from '../src/records/user';
import { addDays } from '../src/rules/time';
import { storedNumber } from '../src/rules/typed-number';
import type { Context, Kept, Records } from './context';

// Sets of customers, as staff see them listed and as notifications reach them.

/** The ids of the users that pass a test. */
const usersWho = ({ own }: Context, pass: (user: Kept<UserRecord>) => boolean): string[] =>
  own
    .readList<UserRecord>(USERS)
    .filter(pass)
    .map(({ id }) => id);

/** Everybody's id. Nobody's record is read for it. */
const everybody = ({ own }: Context): string[] => own.ids(USERS);

/** By the id of a membership: what it says inside proves nothing. */
export const isMember = (own: Records, uid: string, group: string): boolean => !!own.documents.get(`${membershipsPath(uid)}/${group}`);

export const isTeam = (own: Records, uid: string): boolean => TEAM.some((role) => isMember(own, uid, role));

export const inGroup = (context: Context, group: string): string[] => everybody(context).filter((uid) => isMember(context.own, uid, group));

/** The last renewal of a sign-in counts as activity. */
export function inactiveFor(context: Context, days: number): string[] {
  const before = addDays(context.clock.now(), -days);
  return usersWho(context, ({ id, signedUp }) => (context.accounts.lastActive(id) ?? signedUp) < before);
}

/** Who never bought anything is none of them. */
function noPurchaseFor(context: Context, days: number): string[] {
  const before = addDays(context.clock.now(), -days);
  return usersWho(context, ({ lastPurchase }) => !!lastPurchase && lastPurchase < before);
}

export const engagedWith = (context: Context, item: string, time: number, after: Date | null) =>
  everybody(context).filter((uid) => {
    const engagement = context.own.read<ContentEngagement>(`${engagementPath(uid)}/${item}`);
    return !!engagement && engagement.time > time && (!after || (!!engagement.date && engagement.date > after));
  });

/** Somebody who never earned anything has a count of 0. */
export const withRewards = (context: Context, program: string, lower: number, upper: number) =>
  everybody(context).filter((uid) => {
    const counts = context.own.read<Record<string, unknown>>(rewardCountsPath(uid));
    const count = storedNumber(counts?.[program]);
    return lower <= count && count <= upper;
  });

export const withCart = (context: Context) => everybody(context).filter((uid) => context.own.ids(cartPath(uid), { limit: 1 }).length > 0);

/** Whom a notification is for. What its audience needs and nobody has chosen leaves it to nobody. */
export function usersIn(context: Context, target: NotificationTarget): string[] {
  const { type, topic, groupId, contentId, contentTime, contentAfterDate, rewardId, rewardLowerLimit, rewardUpperLimit, days } = target;
  switch (type) {
    case 'all':
      return everybody(context);
    case 'location':
      return usersWho(context, ({ activeLocation }) => activeLocation === topic);
    case 'userGroup':
    case 'subscribedGroup':
      return groupId ? inGroup(context, groupId) : [];
    case 'lastPurchase':
      return days === null ? [] : noPurchaseFor(context, days);
    case 'lastActive':
      return days === null ? [] : inactiveFor(context, days);
    case 'cart':
      return withCart(context);
    case 'reward':
      return rewardId && rewardLowerLimit !== null && rewardUpperLimit !== null
        ? withRewards(context, rewardId, rewardLowerLimit, rewardUpperLimit)
        : [];
    case 'content':
      return contentId && contentTime !== null ? engagedWith(context, contentId, contentTime, contentAfterDate) : [];
    default:
      return [];
  }
}
