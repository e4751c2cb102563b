import type { NotificationItem } from '../records/notification';
import type { UserBadges } from '../records/user';

/** How many answers of the business wait unread behind a link. */
export const unreadBehind = (route: string | null | undefined, badges: UserBadges | null): number =>
  (route === '/support' && badges?.newSupportMessages) || 0;

type Addressed = Pick<NotificationItem, 'type' | 'topic' | 'groupId'>;

/**
 * Whether a notification stands in somebody's inbox. One for customers who have not bought or come for long is no news to show around: it stands
 * in none.
 */
export const isAddressedTo = ({ type, topic, groupId }: Addressed, location: string | null, groups: readonly string[]): boolean =>
  (location !== null && topic === location) ||
  (type === 'all' && topic === 'all') ||
  (groupId !== null && (groupId === 'all' || groups.includes(groupId)));
