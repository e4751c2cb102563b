import type { DiscountCode } from './discount-code';
import type { InventoryTracker } from './inventory';
import { type Audience, blankAudience, type RecordKind } from './kind';
import type { MarkdownItem } from './markdown-item';
import type { Stored } from './stored';

/** What one cart line of a product adds to the price of a shipping method, whatever its quantity. */
export interface AdaptiveShippingObject {
  locationId: string;
  shippingMethodId: string;
  price: number;
}

export interface Product extends Stored, Audience {
  index: number;
  /** In lower case; screens raise the first letters. */
  title: string;
  /** "display" makes the product page a showcase without a purchase. */
  type: string;
  description: string;
  icon: string | null;
  imageUrls: string[];
  /** Slides titled "post" stand below the product, those titled "prohibit" nowhere, all others above it. */
  detailMarkdown: MarkdownItem[];
  collection: string | null;
  collectionName: string | null;
  filteringTags: string[];

  gst: 'inclusive' | 'notApplicable';
  /** What lists show: always the base price. In a cart line it includes the chosen options. */
  price: number;
  basePrice: number;
  preMarkdownPrice: number | null;
  showMarkdownAsPercentage: boolean;

  /** Ids of the options on offer, in the order of the product page. */
  options: string[];
  requireOptionChoice: boolean;
  mandatoryCategorySelect: boolean;
  disallowMultiInCategorySelect: boolean;
  allowQuantitySelect: boolean;
  /** "#quantity" stands for the quantity where it is above one. */
  addToOrderCta: string | null;
  /** Locations where the product cannot be bought at present. */
  currentlyUnavailable: string[];
  inventoryTrackers: InventoryTracker[];
  adaptiveShipping: AdaptiveShippingObject[];

  /** Groups that a buyer joins. */
  addToGroup: string[];
  /** "none" leaves the customer where he is. */
  onPurchaseRoute: string | null;
  onAddToCartRoute: string | null;
  onPurchaseAlertHeading: string | null;
  onPurchaseAlertMessage: string | null;

  rewardPrograms: string[];
  rewardStamps: number;
  rewardCost: number | null;
  rewardPercentageDiscount: number;
  rewardClaimable: boolean;

  instantPurchase: boolean;
  iapIdAppstore: string | null;
  iapIdPlaystore: string | null;
  iapType: '' | 'consumable' | 'non_consumable';

  /** These four travel with the copy in a cart line and keep their blank values. */
  activeDiscountCode: DiscountCode | null;
  discountApplied: number;
  eligibleRewardRedemption: string | null;
  rewardRedemptionActive: boolean;
}

export const PRODUCT: RecordKind<Product> = {
  path: 'products',
  noun: 'product',
  title: 'title',
  list: 'products/manager',
  editor: 'products/manager',
  help: 'products',
  asset: 'product',
  blank: () => ({
    id: null,
    index: 100,
    title: '',
    type: 'physical',
    description: '',
    icon: null,
    imageUrls: [],
    detailMarkdown: [],
    collection: null,
    collectionName: null,
    filteringTags: [],
    gst: 'inclusive',
    price: 0,
    basePrice: 0,
    preMarkdownPrice: null,
    showMarkdownAsPercentage: false,
    options: [],
    requireOptionChoice: false,
    mandatoryCategorySelect: false,
    disallowMultiInCategorySelect: false,
    allowQuantitySelect: true,
    addToOrderCta: null,
    currentlyUnavailable: [],
    inventoryTrackers: [],
    adaptiveShipping: [],
    addToGroup: [],
    onPurchaseRoute: null,
    onAddToCartRoute: null,
    onPurchaseAlertHeading: null,
    onPurchaseAlertMessage: null,
    rewardPrograms: [],
    rewardStamps: 0,
    rewardCost: null,
    rewardPercentageDiscount: 100,
    rewardClaimable: false,
    instantPurchase: false,
    iapIdAppstore: null,
    iapIdPlaystore: null,
    iapType: '',
    activeDiscountCode: null,
    discountApplied: 0,
    eligibleRewardRedemption: null,
    rewardRedemptionActive: false,
    ...blankAudience(),
  }),
};
