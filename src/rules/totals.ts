import type { CheckoutSettings } from '../records/checkout-settings';
import type { DiscountCode } from '../records/discount-code';
import type { CartItem } from '../records/order';
import type { ShippingMethod } from '../records/shipping-method';
import { cartSum } from './cart';
import { discountAmount } from './discount';
import { exact, percentOf, round, sum } from './money';
import { shippingPrice } from './shipping';

export interface Totals {
  /** What the order's own code takes off. */
  discount: number;
  shipping: number;
  total: number;
  gst: number;
}

/** The cart shows a tenth of the taxed amounts, whatever the location's rate; the method counts with its listed price even when it is free. */
const CART_TAX = 10;

/** The order's own code counts only where nothing is off a single line. */
export function cartTotals(cart: readonly CartItem[], code: DiscountCode | null, method: ShippingMethod | null): Totals {
  const lines = cartSum(cart);
  const discount = cart.some((line) => line.discount > 0) ? 0 : discountAmount(code, lines);
  const amount = exact(Math.max(lines - discount, 0));
  const shipping = shippingPrice(method, cart, amount);
  const taxed = cartSum(cart.filter((line) => line.product.gst === 'inclusive')) - discount;
  const shippingTax = method?.gst === 'inclusive' ? percentOf(method.price, CART_TAX) : 0;
  return {
    discount,
    shipping,
    total: round(sum([amount, shipping])),
    gst: round(sum([Math.max(percentOf(taxed, CART_TAX), 0), shippingTax])),
  };
}

type CardFees = Pick<CheckoutSettings, 'applyPaymentSurchage' | 'surchage' | 'applyPaymentPercentage' | 'percentage'>;

/** What a card payment comes to. The percentage is taken of the amount alone, not of the fixed surcharge. */
export function withFees(amount: number, settings: CardFees, tip = 0): { fees: number; total: number } {
  const fees = sum([
    settings.applyPaymentSurchage ? settings.surchage : 0,
    settings.applyPaymentPercentage ? round(percentOf(amount, settings.percentage)) : 0,
  ]);
  return { fees: round(fees), total: round(sum([amount, fees, Math.max(tip, 0)])) };
}

/** A suggested tip, counted on the amount with its fees. */
export const tipOf = (amount: number, settings: CardFees, percent: number): number =>
  round(percentOf(withFees(amount, settings).total, percent));

/** A payment that staff reduce by some per cent. */
export const reducedPayment = (total: number, percent: number): number => round(exact(total - percentOf(total, Math.max(percent, 0))));

export const isBelowMinimum = (price: number, settings: Pick<CheckoutSettings, 'applyPaymentMinimum' | 'minimum'>): boolean =>
  settings.applyPaymentMinimum && price < settings.minimum;
