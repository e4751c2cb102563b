/*
 * Stores the shop's shipping methods, one record each, and then the single record of checkout
 * settings. Both are written down as differences from a blank record: add fills in the rest for
 * the shipping methods, and seedStore does the same by hand for the settings. Nothing is read from
 * the store, so the two writes do not depend on each other.
 */
import { blankAddressConfig, blankStatus, CHECKOUT_SETTINGS, type CheckoutSettings } from '../../src/records/checkout-settings';
import { blankDiscountCode } from '../../src/records/discount-code';
import { SHIPPING_METHOD } from '../../src/records/shipping-method';
import { add, type Seed } from './seed';

/**
 * Spread over the blank settings one level deep: a list or an address config given here replaces
 * the blank one whole. That is why the statuses, the codes and the address config each start from
 * a blank of their own. Discounts with type 'fixed' fill in fixedDiscount, the others percentage.
 * The Team discount names no code and sets autoApply instead.
 */
const SETTINGS: Partial<CheckoutSettings> = {
  orderStatus: [
    { ...blankStatus(), name: 'received', description: 'We have your order.', printable: true },
    { ...blankStatus(), name: 'packed', description: 'Your order is packed.', notify: true, notificationMessage: 'Your order is packed.' },
    { ...blankStatus(), name: 'ready', description: 'Come and pick it up.', notify: true, notificationMessage: 'Your order is ready.' },
  ],
  allowedPaidOrderingGroups: ['all'],
  allowedUnpaidOrderingGroups: ['all'],
  tipSuggestions: [5, 10],
  requireShippingSelection: true,
  shippingName: 'delivery',
  shippingAddressConfig: { ...blankAddressConfig(), name: true, cityDefault: 'Melbourne', countryDefault: 'Australia' },
  instorePaymentMethods: ['cash', 'eftpos', 'bank transfer'],
  abn: '12345678901',
  bsb: '063001',
  accountNumber: '10203040',
  staffContactEmail: 'hello@quellon.example',
  businessName: 'Quellon Fitness Pty Ltd',
  tradingName: 'Quellon',
  invoiceTerms: 'Payable within 14 days.',
  allowDiscountCheckout: true,
  allowDiscountBookings: true,
  onStatusBookingNotification: ['request', 'confirmed', 'cancelled', 'refunded'],
  discountCodes: [
    { ...blankDiscountCode(), code: 'HELLO10', name: 'first purchase', percentage: 10, firstPurchase: true },
    { ...blankDiscountCode(), code: 'SUMMER15', name: 'summer', percentage: 15 },
    {
      ...blankDiscountCode(),
      code: 'IRON10',
      name: 'iron week',
      type: 'fixed',
      fixedDiscount: 10,
      onlyProduct: 'kettlebell',
      restrictedUse: 'purchases',
    },
    { ...blankDiscountCode(), name: 'Team', percentage: 20, onlyProduct: 'shake', onlyGroup: 'staff', autoApply: true },
    { ...blankDiscountCode(), code: 'GOLD5', name: 'gold members', type: 'fixed', fixedDiscount: 5, onlyGroup: 'gold' },
    { ...blankDiscountCode(), code: 'MORNING20', name: 'before nine', percentage: 20, restrictedUse: 'bookings' },
  ],
};

/** How the shop takes, ships and discounts orders. */
export const seedStore: Seed = async ({ own }) => {
  // The keys become the ids, and their order counts: where the blank record has an index, add
  // numbers pickup 0, post 1, courier 2 and overseas 3.
  await add(own, SHIPPING_METHOD, {
    pickup: { name: 'Pick up', description: 'At your studio, usually the next day.', requiresAddress: false },
    post: {
      name: 'Standard post',
      description: 'Three to five days.',
      gst: 'inclusive',
      price: 9.5,
      makeFreeIfOverPriceHurdle: true,
      freeShippingPriceHurdle: 100,
    },
    courier: {
      name: 'Evening courier',
      description: 'Order by three, and it is at your door between six and nine.',
      gst: 'inclusive',
      price: 16,
      restrictToCountries: ['Australia'],
    },
    overseas: {
      name: 'Post overseas',
      description: 'Two to three weeks.',
      price: 42,
      disabled: true,
      disabledMessage: 'We send parcels overseas again from spring.',
    },
  });
  // SETTINGS has to come second, or the blank values would overwrite it.
  await own.replace(CHECKOUT_SETTINGS.path, { ...CHECKOUT_SETTINGS.blank(), ...SETTINGS });
};
