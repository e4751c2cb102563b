import { BOOKABLE } from '../../../records/bookable';
import { BOOKABLE_GROUP } from '../../../records/bookable-group';
import { CONTENT } from '../../../records/content';
import { CONTENT_CONTAINER } from '../../../records/content-container';
import { CUSTOM_PAGE } from '../../../records/custom-page';
import { FORM } from '../../../records/form';
import { FORM_COLLECTION } from '../../../records/form-collection';
import { GROUP_COLLECTION } from '../../../records/group-collection';
import { MEDIA } from '../../../records/media';
import { MEDIA_DISTRIBUTOR } from '../../../records/media-distributor';
import { NOTE_COLLECTION } from '../../../records/note-collection';
import { NOTE_COLLECTION_GROUP } from '../../../records/note-collection-group';
import { NOTIFICATION } from '../../../records/notification';
import { PRODUCT } from '../../../records/product';
import { PRODUCT_COLLECTION } from '../../../records/product-collection';
import { PRODUCT_OPTION } from '../../../records/product-option';
import { REWARD_PROGRAM } from '../../../records/reward-program';
import { REWARD_PROGRAM_GROUP } from '../../../records/reward-program-group';
import { SEQUENCE } from '../../../records/sequence';
import { SEQUENCE_GROUP } from '../../../records/sequence-group';
import { SHIPPING_METHOD } from '../../../records/shipping-method';
import { SUBSCRIBABLE } from '../../../records/subscribable';
import { SUBSCRIBABLE_GROUP } from '../../../records/subscribable-group';
import { USER_GROUP } from '../../../records/user-group';

const KINDS = [
  CONTENT_CONTAINER,
  CONTENT,
  MEDIA_DISTRIBUTOR,
  MEDIA,
  CUSTOM_PAGE,
  USER_GROUP,
  GROUP_COLLECTION,
  NOTE_COLLECTION_GROUP,
  NOTE_COLLECTION,
  SHIPPING_METHOD,
  SEQUENCE_GROUP,
  SEQUENCE,
  BOOKABLE,
  FORM_COLLECTION,
  FORM,
  SUBSCRIBABLE_GROUP,
  SUBSCRIBABLE,
  PRODUCT,
  PRODUCT_OPTION,
  PRODUCT_COLLECTION,
  BOOKABLE_GROUP,
  NOTIFICATION,
  REWARD_PROGRAM_GROUP,
  REWARD_PROGRAM,
];

/** The collections of what staff have set up. What customers have done (orders, bookings, submissions) is not among them. */
export const BUSINESS_DATA: readonly string[] = [...KINDS.map(({ path }) => path), 'groups'];
