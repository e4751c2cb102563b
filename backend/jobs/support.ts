import { LOCATION, type LocationRecord } from '../../src/records/location';
import { type SupportMessage, supportPath } from '../../src/records/support-message';
import { blankSupportRequest, SUPPORT_REQUESTS, type SupportRequest } from '../../src/records/support-request';
import { badgesPath, userPath, type UserRecord } from '../../src/records/user';
import { messageSummary } from '../../src/rules/chat';
import { zoneOf } from '../../src/rules/locations';
import { same } from '../../src/rules/same';
import { timeIn } from '../../src/rules/untrusted';
import type { RecordBatch, Records } from '../context';
import { markDone, once, type Job } from './job';

type Kept<T> = T & { id: string };

/** What a request says of its customer and of the last message in his thread. */
function described(own: Records, user: UserRecord): Omit<SupportRequest, 'unseenNoBadge'> {
  const { unseenNoBadge: _, ...customer } = blankSupportRequest(user);
  const [last] = own.readList<SupportMessage>(supportPath(user.uid), { orderBy: ['-sentAt'], limit: 1 });
  const zone = zoneOf(own.readList<Kept<LocationRecord>>(LOCATION.path), user.activeLocation);
  return {
    ...customer,
    id: user.uid,
    ...(last && { lastMessageContent: messageSummary(last, zone), lastMessageFrom: last.uid, lastMessageAt: timeIn(last.sentAt) }),
  };
}

const keyOf = (uid: string, id: string) => `newSupportMessages_${uid}_${id}`;

/** For threads that come with a past, such as those of the demo business. */
export const countAsSeen = (batch: RecordBatch, uid: string, id: string): void => markDone(batch, keyOf(uid, id));

/**
 * Keeps the staff's inbox and the customer's count of unread answers. A message of his opens a request, an answer never does; staff close it.
 */
export const followSupport: Job = {
  follows: [`${supportPath('{uid}')}/{id}`, userPath('{uid}')],
  async settle({ uid, id }, { own }) {
    const path = `${SUPPORT_REQUESTS}/${uid}`;
    const request = own.read<Kept<SupportRequest>>(path);
    const user = own.read<Kept<UserRecord>>(userPath(uid));
    if (!user) return request ? own.remove(path) : undefined;

    const message = id ? own.read<Kept<SupportMessage>>(`${supportPath(uid)}/${id}`) : null;
    if (message)
      return once(own, keyOf(uid, id), (batch) => {
        const asked = message.uid === uid;
        if (!asked) batch.increment(badgesPath(uid), 'newSupportMessages', 1);
        if (asked || request)
          batch.replace(path, { ...described(own, user), unseenNoBadge: asked ? (request?.unseenNoBadge ?? 0) + 1 : 0 });
      });

    if (!request) return;
    const now = { ...described(own, user), unseenNoBadge: request.unseenNoBadge };
    if (!same(now, request)) await own.replace(path, now);
  },
};
