import { BOOKABLE } from './bookable';
import { CONTENT } from './content';
import { FORM } from './form';
import { NOTE_COLLECTION } from './note-collection';
import { PRODUCT } from './product';
import type { RewardAssetKind } from './reward-program';
import { SEQUENCE } from './sequence';
import { SUBSCRIBABLE } from './subscribable';

interface RewardAssets {
  kind: { path: string; title: string };
  /** What a customer does with it, as it stands after "on". */
  act: string;
  /** It can be paid for with units; the others only earn some, and are for developers to set up. */
  claimable?: boolean;
  /** Not every record of the kind is something that customers do. */
  offers?(asset: object): boolean;
}

/** Everything that a reward programme can know about, in the order in which it is offered. */
export const REWARD_ASSETS: Record<RewardAssetKind, RewardAssets> = {
  bookable: { kind: BOOKABLE, act: 'booking', claimable: true },
  product: { kind: PRODUCT, act: 'purchasing', claimable: true },
  subscribable: { kind: SUBSCRIBABLE, act: 'subscription payment for' },
  form: { kind: FORM, act: 'submitting form', offers: (form) => !Reflect.get(form, 'object') },
  content: { kind: CONTENT, act: 'clicking cta for content' },
  'note collection': { kind: NOTE_COLLECTION, act: 'completing note in note collection' },
  sequence: { kind: SEQUENCE, act: 'completing sequence' },
};
