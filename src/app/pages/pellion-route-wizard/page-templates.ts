import { BOOKABLE } from '../../../records/bookable';
import { BOOKABLE_GROUP } from '../../../records/bookable-group';
import { CONTENT } from '../../../records/content';
import { CONTENT_CONTAINER } from '../../../records/content-container';
import { CUSTOM_PAGE } from '../../../records/custom-page';
import { FORM } from '../../../records/form';
import { FORM_COLLECTION } from '../../../records/form-collection';
import { GROUP_COLLECTION } from '../../../records/group-collection';
import type { RecordKind } from '../../../records/kind';
import { NOTE_COLLECTION } from '../../../records/note-collection';
import { NOTE_COLLECTION_GROUP } from '../../../records/note-collection-group';
import type { PickedLink } from '../../../records/picked-link';
import { PRODUCT } from '../../../records/product';
import { PRODUCT_COLLECTION } from '../../../records/product-collection';
import { REWARD_PROGRAM } from '../../../records/reward-program';
import { REWARD_PROGRAM_GROUP } from '../../../records/reward-program-group';
import { SEQUENCE } from '../../../records/sequence';
import { SEQUENCE_GROUP } from '../../../records/sequence-group';
import type { Stored } from '../../../records/stored';
import { SUBSCRIBABLE } from '../../../records/subscribable';
import { SUBSCRIBABLE_GROUP } from '../../../records/subscribable-group';
import { USER_GROUP } from '../../../records/user-group';
import { containerRoute } from '../../../rules/content';

/** One feature of the app: its own page, and where the records lie that have pages too. */
export interface PageTemplate {
  link: PickedLink;
  records?: Pick<RecordKind<Stored>, 'path'> & { title: string };
  /** The address of a record, where its id alone doesn't say it. */
  addressOf?(record: Stored): string;
  staticPages?: PickedLink[];
}

const link = (title: string, route: string, icon: string, more: Partial<PickedLink> = {}): PickedLink => ({ title, route, icon, ...more });
const under = (subroute: string) => ({ subroute });

/** Everything that staff can link to, in the order of the selector. */
export const PAGE_TEMPLATES: readonly PageTemplate[] = [
  { link: link('Product Collections', '/collections', 'basket'), records: PRODUCT_COLLECTION },
  { link: link('Products', '/products', 'basket'), records: PRODUCT },
  { link: link('Bookable Groups', '/groups', 'calendar'), records: BOOKABLE_GROUP },
  { link: link('Bookables', '/bookables', 'calendar'), records: BOOKABLE },
  { link: link('Subscribable Groups', '/subscribablegroups', 'leaf'), records: SUBSCRIBABLE_GROUP },
  {
    link: link('Subscribables', '/subscribables', 'leaf', under('/subscriptions/subscribe')),
    records: SUBSCRIBABLE,
  },
  { link: link('Form Collections', '/formcollections', 'checkbox'), records: FORM_COLLECTION },
  { link: link('Forms', '/forms', 'checkbox'), records: FORM },
  { link: link('Objects', '/objects', 'apps'), records: FORM },
  { link: link('Sequence Groups', '/sequencegroups', 'timer'), records: SEQUENCE_GROUP },
  { link: link('Sequences', '/sequences', 'timer'), records: SEQUENCE },
  { link: link('Content Containers', '/content', 'filing'), records: CONTENT_CONTAINER, addressOf: containerRoute },
  { link: link('Content ', '/content', 'filing', under('/contentdetail')), records: CONTENT },
  { link: link('Reward Groups', '/reward-groups', 'trophy'), records: REWARD_PROGRAM_GROUP },
  { link: link('Rewards', '/rewards', 'trophy'), records: REWARD_PROGRAM },
  {
    link: link('Note Collection Groups', '/note-collection-groups', 'list-box', under('/mynotecollections')),
    records: NOTE_COLLECTION_GROUP,
  },
  {
    link: link('My Note Collections', '/mynotecollections', 'list-box', under('/mynotes')),
    records: NOTE_COLLECTION,
  },
  {
    link: link('Staff Note Collection Groups', '/note-collection-groups-staff', 'list-box', under('/notecollections')),
    records: NOTE_COLLECTION_GROUP,
  },
  {
    link: link('Staff Note Collections', '/notecollections', 'list-box', under('/notes')),
    records: NOTE_COLLECTION,
  },
  { link: link('Media Distributors', '/media', 'download') },
  { link: link('Pages', '/pages', 'code', { nobase: true }), records: CUSTOM_PAGE },
  { link: link('Opening Hours', '/hours', 'time') },
  { link: link('Locations', '/location', 'map') },
  {
    link: link('User Group Collections', '/mygroupcollections', 'people', under('/mygroups')),
    records: GROUP_COLLECTION,
  },
  { link: link('User Groups', '/mygroups', 'people', under('/group')), records: USER_GROUP },
  {
    link: link('Profile', '/profile', 'contact'),
    staticPages: [
      link('Support', '/support', 'chatbubbles'),
      link('My Orders', '/purchases', 'basket'),
      link('My Bookings', '/bookings', 'calendar'),
      link('My Subscriptions', '/subscriptions', 'repeat'),
      link('My Forms', '/myforms', 'checkbox'),
      link('My Sequence Completions', '/mysequencecompletions', 'timer'),
      link('My Rewards', '/rewards', 'star'),
      link('My Notifications', '/notifications', 'notifications'),
      link('My Feedback', '/feedback', 'send'),
      link('My Shipping Addresses', '/users/myaddresses', 'cube'),
      link('My Media', '/mymedia', 'images'),
      link('My Reminders', '/myreminders', 'alarm'),
      link('My Recurring Notes', '/myrecurringnotes', 'list'),
    ],
  },
];
