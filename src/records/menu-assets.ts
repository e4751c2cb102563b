/** Where customers find records of a kind; the id of one follows a final slash. */
export interface KindPlaces {
  one: string;
  all: string;
  /** A group or collection of such records, and what it is called when staff are asked about it. Its addresses are empty for a kind without. */
  container: { one: string; all: string; label: string };
  /** For links to such records that have no icon of their own. */
  icon: string;
  /** What customers call them, where the kind's own name is one for staff. */
  title?: string;
}

/** Every kind of record that staff can link to from the menus. The names stand in links and are shown to staff. */
export const MENU_ASSETS = {
  Content: {
    one: '/contentdetail/',
    all: '/content',
    container: { one: '/content/', all: '/contentcontainers', label: 'Content Container' },
    icon: 'list-box',
  },
  'Reward Programs': {
    one: '/rewards/',
    all: '/rewards',
    container: { one: '/reward-groups/', all: '/reward-groups', label: 'Reward Program Group' },
    icon: 'star',
  },
  Sequence: {
    one: '/sequences/',
    all: '/sequences',
    container: { one: '/sequencegroups/', all: '/sequencegroups', label: 'Sequence Group' },
    icon: 'star',
  },
  'Note Collections (User)': {
    one: '/mynotes/',
    all: '/mynotecollections',
    container: { one: '/mynotecollections/', all: '/note-collection-groups', label: 'Note Collection Group' },
    icon: 'clipboard',
  },
  'Note Collections (Staff)': {
    one: '/notes/',
    all: '/notecollections',
    container: { one: '/notecollections/', all: '/note-collection-groups', label: 'Note Collection Group' },
    icon: 'clipboard',
  },
  Forms: {
    one: '/forms/',
    all: '/forms',
    container: { one: '/formcollections/', all: '/formcollections', label: 'Form Collection' },
    icon: 'checkbox',
  },
  Subscribables: {
    one: '/subscriptions/subscribe/',
    all: '/subscribables',
    container: { one: '/subscribablegroups/', all: '/subscribablegroups', label: 'Subscribable Group' },
    icon: 'repeat',
    title: 'Memberships',
  },
  Bookables: {
    one: '/bookables/',
    all: '/bookables',
    container: { one: '/groups/', all: '/groups', label: 'Bookable Group' },
    icon: 'calendar',
    title: 'Book',
  },
  'User Groups': {
    one: '/group/',
    all: '/mygroups',
    container: { one: '/mygroups/', all: '/mygroupcollections', label: 'User Group Collection' },
    icon: 'people',
  },
  Products: {
    one: '/products/',
    all: '/products',
    container: { one: '/collections/', all: '/collections', label: 'Product Collection' },
    icon: 'basket',
  },
  Objects: {
    one: '/objects/',
    all: '/objects',
    container: { one: '', all: '', label: 'Form Collection' },
    icon: 'apps',
  },
} satisfies Record<string, KindPlaces>;

export type MenuAssetType = keyof typeof MENU_ASSETS;
