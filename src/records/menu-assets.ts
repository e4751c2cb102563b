/** The addresses under which customers find records of a kind; an id follows a final slash. */
interface KindPlaces {
  one: string;
  all: string;
  /** One group or collection of such records, and the list of them. Empty for a kind without. */
  container: string;
  containers: string;
  /** What the container is called when staff are asked about it. */
  containerLabel: string;
  /** For links to such records that have no icon of their own. */
  icon: string;
  /** What customers call them, where the kind's own name is one for staff. */
  title?: string;
}

const kind = (
  one: string,
  all: string,
  container: string,
  containers: string,
  containerLabel: string,
  icon: string,
  title?: string,
): KindPlaces => ({ one, all, container, containers, containerLabel, icon, title });

/** Every kind of record that staff can link to from the menus. The names stand in links and are shown to staff. */
export const MENU_ASSETS = {
  Content: kind('/contentdetail/', '/content', '/content/', '/contentcontainers', 'Content Container', 'list-box'),
  'Reward Programs': kind('/rewards/', '/rewards', '/reward-groups/', '/reward-groups', 'Reward Program Group', 'star'),
  Sequence: kind('/sequences/', '/sequences', '/sequencegroups/', '/sequencegroups', 'Sequence Group', 'star'),
  'Note Collections (User)': kind(
    '/mynotes/',
    '/mynotecollections',
    '/mynotecollections/',
    '/note-collection-groups',
    'Note Collection Group',
    'clipboard',
  ),
  'Note Collections (Staff)': kind(
    '/notes/',
    '/notecollections',
    '/notecollections/',
    '/note-collection-groups',
    'Note Collection Group',
    'clipboard',
  ),
  Forms: kind('/forms/', '/forms', '/formcollections/', '/formcollections', 'Form Collection', 'checkbox'),
  Subscribables: kind(
    '/subscriptions/subscribe/',
    '/subscribables',
    '/subscribablegroups/',
    '/subscribablegroups',
    'Subscribable Group',
    'repeat',
    'Memberships',
  ),
  Bookables: kind('/bookables/', '/bookables', '/groups/', '/groups', 'Bookable Group', 'calendar', 'Book'),
  'User Groups': kind('/group/', '/mygroups', '/mygroups/', '/mygroupcollections', 'User Group Collection', 'people'),
  Products: kind('/products/', '/products', '/collections/', '/collections', 'Product Collection', 'basket'),
  Objects: kind('/objects/', '/objects', '', '', 'Form Collection', 'apps'),
} as const satisfies Record<string, KindPlaces>;

export type MenuAssetType = keyof typeof MENU_ASSETS;
