import { BOOKABLE } from './bookable';
import { BOOKABLE_GROUP } from './bookable-group';
import { CHECKOUT_SETTINGS, type CheckoutSettings } from './checkout-settings';
import { CONTENT } from './content';
import { CONTENT_CONTAINER } from './content-container';
import { CUSTOM_PAGE } from './custom-page';
import { FEATURES_PATH } from './features';
import { FORM } from './form';
import { FORM_COLLECTION } from './form-collection';
import { GROUP_COLLECTION } from './group-collection';
import { MEDIA } from './media';
import { MEDIA_DISTRIBUTOR } from './media-distributor';
import { NOTE_COLLECTION } from './note-collection';
import { NOTE_COLLECTION_GROUP } from './note-collection-group';
import { NOTIFICATION_PROGRAM } from './notification-program';
import type { AssetMethod } from './maker-asset';
import { PRODUCT } from './product';
import { PRODUCT_COLLECTION } from './product-collection';
import { PRODUCT_OPTION } from './product-option';
import { PROFILE_SETTINGS } from './profile-settings';
import { REWARD_PROGRAM } from './reward-program';
import { REWARD_PROGRAM_GROUP } from './reward-program-group';
import { SEQUENCE } from './sequence';
import { SEQUENCE_GROUP } from './sequence-group';
import { SHIPPING_METHOD } from './shipping-method';
import { SUBSCRIBABLE } from './subscribable';
import { SUBSCRIBABLE_GROUP } from './subscribable-group';
import { THEME } from './theme';
import { USER_GROUP } from './user-group';

/** Where a record is offered once it is imported: at every location, or at the importer's own. Others keep what they say themselves. */
type Places = 'everywhere' | 'here';

/** A record kind as far as it can be published. */
interface Published {
  path: string;
  asset?: string;
  unpublished?: readonly string[];
  blank(): object;
}

export interface AssetKind {
  /** Its name in the maker's library. */
  type: string;
  /** The collection of a record, or the one document of settings. */
  path: string;
  method: AssetMethod;
  /** The field of that document that takes the asset; null for the whole. */
  field: string | null;
  /** Entries that an importing app adds to its own, or puts in their place. */
  appends?: true;
  places?: Places;
  /** Fields that stay with their business, whether it publishes or imports. */
  unpublished?: readonly string[];
  record?: Published;
}

const record = (kind: Published, places?: Places, type = kind.asset ?? ''): AssetKind => ({
  type,
  path: kind.path,
  method: 'add',
  field: null,
  places,
  unpublished: kind.unpublished,
  record: kind,
});
const settings = (type: string, path: string, unpublished?: readonly string[]): AssetKind => ({
  type,
  path,
  method: 'set',
  field: null,
  unpublished,
});
const list = (type: string, path: string, field: string): AssetKind => ({ type, path, method: 'update', field });
const entries = (type: string, path: string, field: string): AssetKind => ({ ...list(type, path, field), appends: true });

/** Who the business is, and the account into which its customers pay. */
const OWNER: (keyof CheckoutSettings)[] = ['businessName', 'tradingName', 'abn', 'staffContactEmail', 'bsb', 'accountNumber'];

/** Everything that one app can take over from another: what is published, where an import may write it, and what it changes on the way. */
export const ASSET_KINDS: readonly AssetKind[] = [
  record(BOOKABLE_GROUP, 'everywhere'),
  record(BOOKABLE, 'here'),
  record(SHIPPING_METHOD),
  settings('checkout_settings', CHECKOUT_SETTINGS.path, OWNER),
  entries('discount_codes', CHECKOUT_SETTINGS.path, 'discountCodes'),
  record(CONTENT_CONTAINER, 'everywhere'),
  record(CONTENT, 'everywhere'),
  record(FORM_COLLECTION),
  record(FORM, 'everywhere'),
  settings('features', FEATURES_PATH),
  entries('features_menu', THEME.path, 'pages'),
  entries('utilities_menu', THEME.path, 'utilities'),
  list('tabs', THEME.path, 'tabs'),
  list('homepages', THEME.path, 'homepages'),
  record(MEDIA_DISTRIBUTOR),
  record(MEDIA),
  record(PRODUCT, 'everywhere'),
  record(PRODUCT_OPTION),
  record(PRODUCT_COLLECTION),
  record(NOTE_COLLECTION_GROUP, 'everywhere'),
  record(NOTE_COLLECTION, 'everywhere'),
  record(NOTIFICATION_PROGRAM, 'everywhere'),
  record(CUSTOM_PAGE),
  record(REWARD_PROGRAM_GROUP, 'everywhere'),
  record(REWARD_PROGRAM, 'everywhere'),
  record(SUBSCRIBABLE_GROUP, 'everywhere'),
  record(SUBSCRIBABLE, 'here'),
  record(SEQUENCE_GROUP, 'everywhere'),
  record(SEQUENCE, 'everywhere'),
  record(GROUP_COLLECTION, 'everywhere'),
  settings('profile_config', PROFILE_SETTINGS.path),
  record(USER_GROUP, 'everywhere'),
  // Names that older entries of the library have.
  record(PRODUCT_COLLECTION, 'everywhere', 'collection'),
  record(FORM_COLLECTION, 'everywhere', 'form_collection'),
];

export const assetKind = (type: string): AssetKind | undefined => ASSET_KINDS.find((kind) => kind.type === type);
