import { AUDIENCE_KINDS } from './audience-kinds';
import type { RewardAssetKind } from './reward-program';

interface RewardAssets {
  path: string;
  /** The field that names such a record. */
  title: string;
  /** What a customer does with it, as it stands after "on". */
  act: string;
  /** It can be paid for with units; the others only earn some, and are for developers to set up. */
  claimable: boolean;
}

const assets = (path: string, title: string, act: string, claimable = false): RewardAssets => ({ path, title, act, claimable });

/** Everything that a reward programme can know about, in the order in which it is offered. */
export const REWARD_ASSETS: Record<RewardAssetKind, RewardAssets> = {
  bookable: assets(AUDIENCE_KINDS['Bookable'], 'name', 'booking', true),
  product: assets(AUDIENCE_KINDS['Product'], 'title', 'purchasing', true),
  subscribable: assets(AUDIENCE_KINDS['Subscribable'], 'title', 'subscription payment for'),
  form: assets(AUDIENCE_KINDS['Form'], 'name', 'submitting form'),
  content: assets(AUDIENCE_KINDS['Content'], 'heading', 'clicking cta for content'),
  'note collection': assets(AUDIENCE_KINDS['Note Collection'], 'name', 'completing note in note collection'),
  sequence: assets(AUDIENCE_KINDS['Sequence'], 'name', 'completing sequence'),
};
