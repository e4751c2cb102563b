import type { MediaDistributor } from '../records/media-distributor';

/** Whether a distributor is meant for this viewer; a visitor has no uid and belongs to no group. */
export function isAddressedTo(
  { type, uid, userGroup }: Pick<MediaDistributor, 'uid' | 'userGroup'> & { type: string },
  viewer: { uid: string | null; groups: readonly (string | null)[] },
): boolean {
  if (type === 'all') return true;
  if (viewer.uid === null) return false;
  return type === 'uid' ? uid === viewer.uid : type === 'group' && userGroup !== null && viewer.groups.includes(userGroup);
}
