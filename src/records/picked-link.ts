import type { MenuEntry } from './theme';

/** A link as the link selector hands it back: as much of a menu entry as is known of its page or record. */
export interface PickedLink
  extends Pick<MenuEntry, 'title' | 'route' | 'icon'>, Partial<Pick<MenuEntry, 'requiredGroups' | 'restrictedGroups'>> {
  /** The beginning of the addresses of single records, where it differs from that of their list. */
  subroute?: string;
  /** The list of such records has no page. */
  nobase?: true;
}
