import type { NotificationItem } from '../records/notification';
import { isAddressedTo } from './inbox';

it.each<[Partial<NotificationItem>, boolean, boolean]>([
  [{}, true, true],
  [{ type: 'location' }, false, false], // staff chose no location
  [{ type: 'location', topic: 'north' }, true, false],
  [{ type: 'userGroup', groupId: 'gold' }, true, false],
  [{ type: 'userGroup', groupId: 'silver' }, false, false],
  [{ type: 'userGroup', groupId: 'silver', topic: 'north' }, true, false], // was for a location before
  [{ type: 'cart' }, false, false],
  [{ type: 'cart', groupId: 'all' }, true, true],
])('%o stands in the inbox of a member: %s, of somebody without location and groups: %s', (item, member, other) => {
  const addressed = { type: 'all', topic: 'all', groupId: null, ...item } as const;
  expect([isAddressedTo(addressed, 'north', ['gold']), isAddressedTo(addressed, null, [])]).toEqual([member, other]);
});
