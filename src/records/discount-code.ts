import { CHECKOUT_SETTINGS } from './checkout-settings';
import type { RecordKind } from './kind';
import type { Stored } from './stored';

/**
 * Lowers the price of a cart line, an order or a booking. All codes live in one list of the checkout settings and have no id.
 * A limit that is not set holds null.
 */
export interface DiscountCode {
  type: 'percentage' | 'fixed';
  fixedDiscount: number;
  percentage: number;
  expiryDate: Date | null;
  /** What a customer types. */
  code: string | null;
  /** What staff call it. */
  name: string | null;
  restrictedUse: 'purchases' | 'bookings' | null;
  onlyGroup: string | null;
  onlyBookable: string | null;
  onlyProduct: string | null;
  onlyUid: string | null;
  /** Applied without typing for its user or group, on its product or bookable. */
  autoApply: boolean;
  firstPurchase: boolean;
}

export const blankDiscountCode = (): DiscountCode => ({
  type: 'percentage',
  fixedDiscount: 0,
  percentage: 0,
  expiryDate: null,
  code: null,
  name: null,
  restrictedUse: null,
  onlyGroup: null,
  onlyBookable: null,
  onlyProduct: null,
  onlyUid: null,
  autoApply: false,
  firstPurchase: false,
});

/** In an editor the id is the code's place in the list; it is not stored. */
export const DISCOUNT_CODE: RecordKind<DiscountCode & Stored> = {
  path: CHECKOUT_SETTINGS.path,
  noun: 'code',
  title: 'name',
  list: 'checkout/manager/discount',
  editor: 'checkout/manager/discount',
  help: 'discount',
  asset: 'discount_codes',
  blank: () => ({ id: null, ...blankDiscountCode() }),
};
