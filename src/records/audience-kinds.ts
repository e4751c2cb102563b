import { BOOKABLE } from './bookable';
import { BOOKABLE_GROUP } from './bookable-group';
import { CONTENT } from './content';
import { CONTENT_CONTAINER } from './content-container';
import { FORM } from './form';
import { FORM_COLLECTION } from './form-collection';
import { NOTE_COLLECTION } from './note-collection';
import { NOTE_COLLECTION_GROUP } from './note-collection-group';
import { PRODUCT } from './product';
import { PRODUCT_COLLECTION } from './product-collection';
import { REWARD_PROGRAM } from './reward-program';
import { REWARD_PROGRAM_GROUP } from './reward-program-group';
import { SEQUENCE } from './sequence';
import { SEQUENCE_GROUP } from './sequence-group';
import { SHIPPING_METHOD } from './shipping-method';
import { SUBSCRIBABLE } from './subscribable';
import { SUBSCRIBABLE_GROUP } from './subscribable-group';

/** Every kind of record whose audience staff set group by group, by the name that staff read. */
export const AUDIENCE_KINDS = {
  'Content Container': CONTENT_CONTAINER,
  Content: CONTENT,
  'Note Collection Group': NOTE_COLLECTION_GROUP,
  'Note Collection': NOTE_COLLECTION,
  'Shipping Method': SHIPPING_METHOD,
  'Sequence Group': SEQUENCE_GROUP,
  Sequence: SEQUENCE,
  'Bookable Group': BOOKABLE_GROUP,
  Bookable: BOOKABLE,
  'Form Collection': FORM_COLLECTION,
  Form: FORM,
  'Subscribable Group': SUBSCRIBABLE_GROUP,
  Subscribable: SUBSCRIBABLE,
  Product: PRODUCT,
  'Product Collection': PRODUCT_COLLECTION,
  'Reward Program Group': REWARD_PROGRAM_GROUP,
  'Reward Program': REWARD_PROGRAM,
} as const;

export type AudienceKind = keyof typeof AUDIENCE_KINDS;
