import type { StoredAudience } from '../records/kind';

/** Who looks at a record, and where. */
export interface Viewer {
  /** Every name that the device goes by: an iPad is "ios", "ipad", "tablet" and "mobile". */
  platforms: string[];
  signedIn: boolean;
  /** The active location, or the first one for who has none. */
  location: string | null;
  groups: string[];
}

/** For links in menus and on the profile page everyone is in the group "all"; for records nobody is. */
export const asLinkViewer = (viewer: Viewer): Viewer => ({ ...viewer, groups: [...viewer.groups, 'all'] });

/** The locations of a record. One that names its only location without a list, and none, is offered nowhere. */
export const locationsOf = ({ availableAt }: StoredAudience): string[] => [availableAt ?? []].flat();

/** Whether a record is for this viewer. A list that is empty or missing sets no condition. */
export function passesAudience(record: StoredAudience, viewer: Viewer): boolean {
  const allows = (list: string[] | null | undefined, mine: string[]) => !list?.length || mine.some((one) => list.includes(one));
  return (
    allows(record.platforms, viewer.platforms) &&
    allows(record.authStates, [viewer.signedIn ? 'authenticated' : 'unauthenticated']) &&
    allows(locationsOf(record), viewer.location ? [viewer.location] : []) &&
    allows(record.requiredGroups, viewer.groups) &&
    !record.restrictedGroups?.some((group) => viewer.groups.includes(group))
  );
}

/** The locations at which the record is for this viewer, when his own one is all that keeps it from him. */
export const offeredElsewhere = (record: StoredAudience, viewer: Viewer): string[] =>
  !passesAudience(record, viewer) && passesAudience({ ...record, availableAt: [] }, viewer) ? locationsOf(record) : [];
