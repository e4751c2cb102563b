import { type ContentEngagement, engagementPath } from '../../src/records/content';
import type { Stored } from '../../src/records/stored';
import { cartPath } from '../../src/records/order';
import { rewardCountsPath } from '../../src/records/reward-program';
import { membershipsPath, USERS, type UserRecord } from '../../src/records/user';
import { addDays } from '../../src/rules/time';
import type { Context } from '../context';
import { id, number, type Answers } from './route';

/** The ids of the users that pass a test. */
const usersWho = ({ own }: Context, pass: (uid: string, user: UserRecord) => boolean): string[] =>
  own
    .readList<UserRecord>(USERS)
    .filter((user) => pass(user.id as string, user))
    .map((user) => user.id as string);

export const SEGMENTS: Answers<'getUsersByGroup' | 'getUsersLastActiveBefore' | 'getUsersEngagement' | 'getUsersRewards' | 'getUsersCart'> =
  {
    getUsersByGroup({ body }, context) {
      const group = id(body, 'gid');
      return usersWho(context, (uid) => !!context.own.documents.get(`${membershipsPath(uid)}/${group}`));
    },

    /** The last renewal of a sign-in counts as activity. */
    getUsersLastActiveBefore({ body }, context) {
      const before = addDays(context.clock.now(), -number(body, 'days'));
      return usersWho(context, (uid, { signedUp }) => (context.accounts.lastActive(uid) ?? signedUp) < before);
    },

    getUsersEngagement({ body }, context) {
      const [item, time] = [id(body, 'id'), number(body, 'time')];
      const after = typeof body['date'] === 'string' ? new Date(body['date']) : null;
      return usersWho(context, (uid) => {
        const engagement = context.own.read<ContentEngagement>(`${engagementPath(uid)}/${item}`);
        return !!engagement && engagement.time > time && (!after || (!!engagement.date && engagement.date > after));
      });
    },

    /** Somebody who never earned anything has a count of 0. */
    getUsersRewards({ body }, context) {
      const [program, lower, upper] = [id(body, 'id'), number(body, 'lowerLimit'), number(body, 'upperLimit')];
      return usersWho(context, (uid) => {
        const counts = context.own.read<Stored & Record<string, unknown>>(rewardCountsPath(uid));
        const count = Number(counts?.[program] ?? 0);
        return lower <= count && count <= upper;
      });
    },

    getUsersCart: (_, context) => usersWho(context, (uid) => context.own.readList(cartPath(uid), { limit: 1 }).length > 0),
  };
