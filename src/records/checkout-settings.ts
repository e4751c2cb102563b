import type { DiscountCode } from './discount-code';
import type { SettingsKind } from './kind';

/** One step of a workflow. Records name their step, so the name is its identity; subscription payments and form submissions use the same list. */
export interface OrderStatus {
  /** In lower case; null until it is typed. */
  name: string | null;
  description: string | null;
  notify: boolean;
  notificationMessage: string | null;
  printable: boolean;
  printAutoOnAdvance: boolean;
  printTemplateHeaderHtml: string | null;
  printTemplateProductHtml: string | null;
  printTemplateOptionHtml: string | null;
}

export const blankStatus = (): OrderStatus => ({
  name: null,
  description: null,
  notify: false,
  notificationMessage: null,
  printable: false,
  printAutoOnAdvance: false,
  printTemplateHeaderHtml: null,
  printTemplateProductHtml: null,
  printTemplateOptionHtml: null,
});

/** Which fields the form of a shipping address shows, and what a new address starts with. */
export interface ShippingAddressConfig {
  name: boolean;
  co: boolean;
  address: boolean;
  city: boolean;
  cityDefault: string | null;
  postcode: boolean;
  postcodeDefault: string | null;
  country: boolean;
  countryDefault: string | null;
  locationLatLng: boolean;
  /** As "lat,lng". */
  locationDefault: string | null;
}

export const blankAddressConfig = (): ShippingAddressConfig => ({
  name: false,
  co: false,
  address: true,
  city: true,
  cityDefault: null,
  postcode: true,
  postcodeDefault: null,
  country: true,
  countryDefault: 'australia',
  locationLatLng: false,
  locationDefault: null,
});

/** The configuration of the store. Several screens write their own fields of it. */
export interface CheckoutSettings {
  /** In the order of the work: a new order starts at the first and is archived after the last. */
  orderStatus: OrderStatus[];
  /** Ids of groups, or "all"; an empty list admits nobody. */
  allowedPaidOrderingGroups: string[];
  allowedUnpaidOrderingGroups: string[];
  reqCardOnAccountForSend: boolean;
  reqCardOnAccountMessage: string | null;

  applyPaymentSurchage: boolean;
  surchage: number;
  applyPaymentPercentage: boolean;
  percentage: number;
  applyPaymentMinimum: boolean;
  minimum: number;
  tipSuggestions: number[];

  requireShippingSelection: boolean;
  /** What customers read in place of "shipping". */
  shippingName: string;
  shippingNotify: boolean;
  shippingNotificationMessage: string | null;
  shippingAddressConfig: ShippingAddressConfig | null;

  /** In lower case. */
  instorePaymentMethods: string[];
  /** These three are digits as typed, since a leading zero counts; older records hold numbers. */
  abn: string | number | null;
  bsb: string | number | null;
  accountNumber: string | number | null;
  businessName: string | null;
  tradingName: string | null;
  invoiceTerms: string;
  staffContactEmail: string | null;

  allowDiscountCheckout: boolean;
  allowDiscountBookings: boolean;
  discountCodes: DiscountCode[];

  /** Copied into new orders and bookings as `notifyOn`. */
  onStatusPurchaseNotification: string[];
  onStatusBookingNotification: string[];

  /** No screen of the app uses the rest. */
  checkoutPayInfo: string;
  checkoutSendInfo: string;
  checkoutPaymentInfo: string;
  lessOrderMinInfo: string;
  storePosMode: boolean;
  bookingPosMode: boolean;
  allowSaveOrder: boolean;
  noteByUserOrder: boolean;
  noteByUserProduct: boolean;
  posModePriceModsBy: string[];
}

export const CHECKOUT_SETTINGS: SettingsKind<CheckoutSettings> = {
  path: 'checkoutSettings/checkoutSettings',
  blank: () => ({
    orderStatus: [],
    allowedPaidOrderingGroups: [],
    allowedUnpaidOrderingGroups: [],
    reqCardOnAccountForSend: false,
    reqCardOnAccountMessage: null,
    applyPaymentSurchage: false,
    surchage: 0,
    applyPaymentPercentage: false,
    percentage: 0,
    applyPaymentMinimum: false,
    minimum: 0,
    tipSuggestions: [],
    requireShippingSelection: false,
    shippingName: 'shipping',
    shippingNotify: false,
    shippingNotificationMessage: null,
    shippingAddressConfig: null,
    instorePaymentMethods: [],
    abn: null,
    bsb: null,
    accountNumber: null,
    businessName: null,
    tradingName: null,
    invoiceTerms: '',
    staffContactEmail: null,
    allowDiscountCheckout: false,
    allowDiscountBookings: false,
    discountCodes: [],
    onStatusPurchaseNotification: [],
    onStatusBookingNotification: [],
    checkoutPayInfo: '',
    checkoutSendInfo: '',
    checkoutPaymentInfo: '',
    lessOrderMinInfo: '',
    storePosMode: false,
    bookingPosMode: false,
    allowSaveOrder: false,
    noteByUserOrder: false,
    noteByUserProduct: false,
    posModePriceModsBy: [],
  }),
};
