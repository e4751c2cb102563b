import { PRODUCT } from './product';
import { PRODUCT_COLLECTION } from './product-collection';
import { REWARD_PROGRAM } from './reward-program';
import { SHIPPING_METHOD } from './shipping-method';

/** Every kind of record whose audience staff set group by group, by the name that staff read, with where its records lie. */
export const AUDIENCE_KINDS = {
  'Content Container': 'contentContainers',
  Content: 'content',
  'Note Collection Group': 'noteCollectionGroups',
  'Note Collection': 'noteCollections/noteCollections/noteCollections',
  'Shipping Method': SHIPPING_METHOD.path,
  'Sequence Group': 'sequenceGroups',
  Sequence: 'sequences',
  'Bookable Group': 'bookableGroups/bookableGroups/bookableGroups',
  Bookable: 'bookables/bookables/bookables',
  'Form Collection': 'formCollections',
  Form: 'forms/forms/forms',
  'Subscribable Group': 'subscribableGroups',
  Subscribable: 'subscribables/subscribables/subscribables',
  Product: PRODUCT.path,
  'Product Collection': PRODUCT_COLLECTION.path,
  'Reward Program Group': 'rewardProgramGroups',
  'Reward Program': REWARD_PROGRAM.path,
} as const;

export type AudienceKind = keyof typeof AUDIENCE_KINDS;
