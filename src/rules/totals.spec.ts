import { CHECKOUT_SETTINGS, type CheckoutSettings } from '../records/checkout-settings';
import { blankDiscountCode } from '../records/discount-code';
import { SHIPPING_METHOD } from '../records/shipping-method';
import { withClaim } from './cart';
import { cartLine } from './testing';
import { withFees, cartTotals, reducedPayment, tipOf } from './totals';

const percentage = (percent: number) => ({ ...blankDiscountCode(), percentage: percent });
const fixed = (fixedDiscount: number) => ({ ...blankDiscountCode(), type: 'fixed' as const, fixedDiscount });
const post = {
  ...SHIPPING_METHOD.blank(),
  price: 10,
  gst: 'inclusive' as const,
  makeFreeIfOverPriceHurdle: true,
  freeShippingPriceHurdle: 50,
};
const taxFree = { gst: 'notApplicable' as const };
const reduced = withClaim(cartLine(20, 1, taxFree), 'card', 25);

describe('totals', () => {
  it.each([
    ['an empty cart', [], null, null, { discount: 0, shipping: 0, total: 0, gst: 0 }],
    [
      'a discount on taxed and untaxed lines',
      [cartLine(30), cartLine(20, 1, taxFree)],
      percentage(10),
      { ...post, freeShippingPriceHurdle: 100 },
      { discount: 5, shipping: 10, total: 55, gst: 3.5 },
    ],
    [
      'a code beside a discount on a line',
      [cartLine(30, 1, taxFree), reduced],
      percentage(10),
      null,
      { discount: 0, shipping: 0, total: 45, gst: 0 },
    ],
    ['a discount above the cart', [cartLine(25)], fixed(30), post, { discount: 25, shipping: 10, total: 10, gst: 1 }],
    ['more than the whole price off', [cartLine(50)], percentage(150), null, { discount: 75, shipping: 0, total: 0, gst: 0 }],
    ['a discount that misses the hurdle', [cartLine(55)], fixed(10), post, { discount: 10, shipping: 10, total: 55, gst: 5.5 }],
    ['free shipping, still taxed', [cartLine(60)], fixed(10), post, { discount: 10, shipping: 0, total: 50, gst: 6 }],
    ['a hurdle reached to the cent', [cartLine(16.7), cartLine(33.3)], null, post, { discount: 0, shipping: 0, total: 50, gst: 6 }],
    ['a claimed reward', [withClaim(cartLine(10, 3), 'coffee', 50)], null, null, { discount: 0, shipping: 0, total: 15, gst: 1.5 }],
  ])('of %s', (_name, cart, code, method, totals) => expect(cartTotals(cart, code, method)).toEqual(totals));

  const settings = (more: Partial<CheckoutSettings>) => ({ ...CHECKOUT_SETTINGS.blank(), surchage: 0.3, percentage: 10, ...more });
  it.each([
    [20, {}, 0, { fees: 0, total: 20 }],
    [20, { applyPaymentSurchage: true }, 0, { fees: 0.3, total: 20.3 }],
    [20, { applyPaymentPercentage: true }, 0, { fees: 2, total: 22 }],
    [20, { applyPaymentSurchage: true, applyPaymentPercentage: true }, 3, { fees: 2.3, total: 25.3 }],
    [10.005, {}, 0, { fees: 0, total: 10.01 }],
  ])('of %d paid by card', (amount, fees, tip, payment) => expect(withFees(amount, settings(fees), tip)).toEqual(payment));

  it('takes tips from the amount with its fees, and reductions from the whole', () => {
    expect(tipOf(20, settings({}), 15)).toBe(3);
    expect(tipOf(20, settings({ applyPaymentPercentage: true }), 10)).toBe(2.2);
    expect([10, 0, -5].map((percent) => reducedPayment(50, percent))).toEqual([45, 50, 50]);
  });
});
