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

/** Every kind of record whose audience staff set group by group, by the name that staff read, with where its records lie. */
export const AUDIENCE_KINDS = {
  'Content Container': CONTENT_CONTAINER.path,
  Content: CONTENT.path,
  'Note Collection Group': NOTE_COLLECTION_GROUP.path,
  'Note Collection': NOTE_COLLECTION.path,
  'Shipping Method': SHIPPING_METHOD.path,
  'Sequence Group': SEQUENCE_GROUP.path,
  Sequence: SEQUENCE.path,
  'Bookable Group': BOOKABLE_GROUP.path,
  Bookable: BOOKABLE.path,
  'Form Collection': FORM_COLLECTION.path,
  Form: FORM.path,
  'Subscribable Group': SUBSCRIBABLE_GROUP.path,
  Subscribable: SUBSCRIBABLE.path,
  Product: PRODUCT.path,
  'Product Collection': PRODUCT_COLLECTION.path,
  'Reward Program Group': REWARD_PROGRAM_GROUP.path,
  'Reward Program': REWARD_PROGRAM.path,
} as const;

export type AudienceKind = keyof typeof AUDIENCE_KINDS;
