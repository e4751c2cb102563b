import type { ShippingAddressConfig } from './checkout-settings';
import type { DiscountCode } from './discount-code';
import type { Product } from './product';
import type { ProductOption } from './product-option';
import type { ShippingMethod } from './shipping-method';
import type { Stored } from './stored';

/** A product as it was when it was added to the cart: with the chosen options themselves, and their prices in `price`. */
export interface CartProduct extends Omit<Product, 'options'> {
  options: ProductOption[];
}

/** A line of a cart, and later of its order. Its price is unit price times quantity, less the discount. */
export interface CartItem extends Stored {
  product: CartProduct;
  /** Above 0; fractions are allowed. */
  quantity: number;
  price: number;
  /** The reward programme that the customer could claim this line with; worked out anew with every change of the cart. */
  rewardEligible: string | null;
  /** The programme it is claimed with. */
  rewardActive: string | null;
  discountActive: DiscountCode | null;
  /** What the code or the claim takes off. */
  discount: number;
  /** 0 until the order is written. */
  tax: number;
  done: boolean;
}

/** A line as the server found it: whether it can be supplied. */
export interface CheckedLine extends CartItem {
  valid: boolean;
  verified: boolean;
}

export interface ShippingAddress extends Stored {
  index: number;
  recipientName: string;
  co: string;
  streetAddress: string;
  city: string | null;
  state: string;
  postcode: string | number | null;
  country: string | null;
  default: boolean;
  /** As "lat,lng". */
  location: string | null;
}

/** Stored twice under one id: for staff, and for the customer if he has an account. */
export interface Order extends Stored {
  /** Null for a guest whose order staff entered. */
  uid: string | null;
  email: string | null;
  firstName: string | null;
  lastName: string | null;
  phone: string | null;
  photo: string | null;
  cart: CartItem[];
  status: string;
  price: number;
  paidAt: Date | null;
  time: Date;
  notes: string | null;
  location: string | null;
  shippingRequired: boolean;
  shippingPrice: number;
  shippingMethod: ShippingMethod | null;
  shippingAddress: ShippingAddress | null;
  shipped: boolean;
  paid: boolean;
  /** The order's own discount; lines keep theirs. */
  discountApplied: number;
  /** "stripe" for a card, "iap" for the app store, or a method of the store. */
  paymentType: string | null;
  chargeId: string | null;
  refundedAmount: number;
  taxIncluded: number;
  discountCode: DiscountCode | null;
  activeRewardPrograms: string[];
  inappFeesApplied: number | null;
  tipIncluded: number | null;
  invoiceImage: string | null;
  invoiceNote: string | null;
  notifyOn: string[];
}

/** `id` is the one that the order had; the document in the archive has another. */
export type ArchivedOrder = Order;

export const ORDERS = 'orders';
export const ORDERS_ARCHIVE = 'ordersArchive';
export const cartPath = (uid: string) => `users/${uid}/cart`;
export const customerOrdersPath = (uid: string) => `users/${uid}/orders`;
export const shippingAddressesPath = (uid: string) => `users/${uid}/shippingAddresses`;

/** Both copies of an order: the desk's, then the customer's own if he has an account. */
export const orderCopies = (id: string, uid: string | null): string[] => [
  `${ORDERS}/${id}`,
  ...(uid ? [`${customerOrdersPath(uid)}/${id}`] : []),
];

export const blankOrder = (time: Date): Order => ({
  id: null,
  uid: null,
  email: null,
  firstName: null,
  lastName: null,
  phone: null,
  photo: null,
  cart: [],
  status: '',
  price: 0,
  paidAt: null,
  time,
  notes: null,
  location: null,
  shippingRequired: false,
  shippingPrice: 0,
  shippingMethod: null,
  shippingAddress: null,
  shipped: false,
  paid: false,
  discountApplied: 0,
  paymentType: null,
  chargeId: null,
  refundedAmount: 0,
  taxIncluded: 0,
  discountCode: null,
  activeRewardPrograms: [],
  inappFeesApplied: null,
  tipIncluded: null,
  invoiceImage: null,
  invoiceNote: null,
  notifyOn: [],
});

/** The defaults of the store apply whether or not the form shows their field. */
export const blankShippingAddress = (config: ShippingAddressConfig | null = null): ShippingAddress => ({
  id: null,
  index: 0,
  recipientName: '',
  co: '',
  streetAddress: '',
  city: config ? config.cityDefault : '',
  state: '',
  postcode: config ? config.postcodeDefault : 0,
  country: config ? config.countryDefault : '',
  default: false,
  location: null,
});
