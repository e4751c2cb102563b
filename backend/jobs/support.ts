import { LOCATION, type LocationRecord } from '../../src/records/location';
import { type SupportMessage, supportPath } from '../../src/records/support-message';
import { blankSupportRequest, SUPPORT_REQUESTS, type SupportRequest } from '../../src/records/support-request';
import { badgesPath, userPath, type UserRecord } from '../../src/records/user';
import { messageSummary } from '../../src/rules/chat';
import { servingLocation, zoneOf } from '../../src/rules/locations';
import { properName } from '../../src/rules/person';
import { same } from '../../src/rules/same';
import { timeIn } from '../../src/rules/untrusted';
import type { Kept, RecordBatch, Records } from '../context';
import type { Job } from './job';
import { markDone, once } from './marks';
import { addNotice } from './notify';
import { notifyStaff } from './staff-notices';

/** What a request says of its customer and of the last message in his thread. */
export function describeThread(own: Records, user: UserRecord): Omit<SupportRequest, 'unseenNoBadge'> {
  const { unseenNoBadge: _, ...customer } = blankSupportRequest(user);
  const [last] = own.readList<SupportMessage>(supportPath(user.uid), { orderBy: ['-sentAt'], limit: 1 });
  const locations = own.readList<LocationRecord>(LOCATION.path);
  const activeLocation = servingLocation(locations, user.activeLocation);
  const zone = zoneOf(locations, activeLocation);
  return {
    ...customer,
    id: user.uid,
    activeLocation,
    ...(last && { lastMessageContent: messageSummary(last, zone), lastMessageFrom: last.uid, lastMessageAt: timeIn(last.sentAt) }),
  };
}

const COUNTED = 'newSupportMessages';

/** For threads that come with a past, such as those of the demo business. */
export const countAsSeen = (batch: RecordBatch, uid: string, id: string): void => markDone(batch, `${supportPath(uid)}/${id}`, COUNTED);

/**
 * Keeps the staff's inbox and the customer's count of unread answers, and tells both of what is new. A message of his opens a request, an
 * answer never does; staff close it.
 */
export const followSupport: Job = {
  follows: [`${supportPath('{uid}')}/{id}`, userPath('{uid}')],
  async settle({ uid, id }, context) {
    const { own } = context;
    const path = `${SUPPORT_REQUESTS}/${uid}`;
    const request = own.read<SupportRequest>(path);
    const user = own.read<UserRecord>(userPath(uid));
    if (!user) return request ? own.remove(path) : undefined;

    const message = id ? own.read<SupportMessage>(`${supportPath(uid)}/${id}`) : null;
    if (message)
      return once(own, `${supportPath(uid)}/${id}`, COUNTED, (batch) => {
        const thread = describeThread(own, user);
        const asked = message.uid === uid;
        const [name, body] = [properName(asked ? user : message), thread.lastMessageContent ?? ''];
        if (!asked) {
          batch.increment(badgesPath(uid), 'newSupportMessages', 1);
          if (request) batch.replace(path, { ...thread, unseenNoBadge: 0 });
          return addNotice(batch, context, uid, { title: `${name} has answered`, body, route: '/support' });
        }
        batch.replace(path, { ...thread, unseenNoBadge: (request?.unseenNoBadge ?? 0) + 1 });
        if (!request && thread.activeLocation)
          notifyStaff(batch, context, thread.activeLocation, { title: `${name} has a question`, body, route: '/supportStaffIndex' });
      });

    if (request) await keepCurrent(own, request, user);
  },
};

async function keepCurrent(own: Records, request: Kept<SupportRequest>, user: UserRecord): Promise<void> {
  const now = { ...describeThread(own, user), unseenNoBadge: request.unseenNoBadge };
  if (!same(now, request)) await own.replace(`${SUPPORT_REQUESTS}/${request.id}`, now);
}

/** What customers have told a location that is deleted waits at another one from then on. */
export const moveRequests: Job = {
  follows: [`${LOCATION.path}/{location}`],
  async settle(_, { own }) {
    for (const request of own.readList<SupportRequest>(SUPPORT_REQUESTS)) {
      const user = own.read<UserRecord>(userPath(request.id));
      if (user) await keepCurrent(own, request, user);
    }
  },
};
