import type { CheckoutSettings } from '../records/checkout-settings';
import type { DiscountCode } from '../records/discount-code';
import type { LocationRecord } from '../records/location';
import { blankOrder, type CartItem, type Order } from '../records/order';
import type { ChargeRecord } from '../records/payment';
import type { RewardProgram } from '../records/reward-program';
import type { Stored } from '../records/stored';
import type { UserRecord } from '../records/user';
import type { ShippingChoice } from './checkout';
import { percentOf } from './money';
import { earnedWith, type UnitChange } from './rewards';
import type { Totals } from './totals';

/** A guest, whose order staff enter, has no uid. */
export type Buyer = Partial<Pick<UserRecord, 'email' | 'firstName' | 'lastName' | 'phone' | 'photo'>> & { uid: string | null };

/** A payment by card as the payment sheet answers it. */
export interface CardPaid {
  charge: Pick<ChargeRecord, 'id' | 'amount'>;
  /** Fees and tip included. */
  price: number;
  inappFeesApplied: number;
  tip: number;
}

/** What the customer has put together. */
export interface Basket {
  cart: readonly CartItem[];
  totals: Totals;
  code: DiscountCode | null;
  shipping: ShippingChoice;
  notes: string | null;
}

/** How it is paid; `price` is what the customer owes. The fees and the tip of a payment by card join it once that is made. */
export type Payment = Pick<Order, 'status' | 'price' | 'paid' | 'paymentType' | 'chargeId' | 'inappFeesApplied' | 'tipIncluded'>;

/** How a payment by card stands on its order. */
export const orderPaidByCard = ({ charge, price, inappFeesApplied, tip }: CardPaid, now: Date) =>
  ({
    paid: true,
    paidAt: now,
    paymentType: 'stripe',
    chargeId: charge.id,
    price,
    inappFeesApplied,
    tipIncluded: tip,
  }) satisfies Partial<Order>;

/** Tax of a line at the location's rate. */
const taxed = (line: CartItem, rate: number): CartItem => ({
  ...line,
  tax: line.product.gst === 'inclusive' ? percentOf(line.price, rate) : 0,
});

export function newOrder(
  buyer: Buyer,
  basket: Basket,
  payment: Payment,
  settings: CheckoutSettings,
  location: Pick<LocationRecord, 'id' | 'taxRate'>,
  now: Date,
): Order {
  return {
    ...blankOrder(now),
    uid: buyer.uid,
    email: buyer.email ?? null,
    firstName: buyer.firstName ?? null,
    lastName: buyer.lastName ?? null,
    phone: buyer.phone ?? null,
    photo: buyer.photo ?? null,
    ...payment,
    paidAt: payment.paid ? now : null,
    cart: basket.cart.map((line) => taxed(line, location.taxRate)),
    notes: basket.notes,
    location: location.id,
    shippingRequired: settings.requireShippingSelection,
    shippingPrice: basket.totals.shipping,
    shippingMethod: basket.shipping.method,
    shippingAddress: basket.shipping.address,
    discountApplied: basket.totals.discount,
    taxIncluded: basket.totals.gst,
    discountCode: basket.code,
    notifyOn: settings.onStatusPurchaseNotification,
  };
}

export const THANKS = '/thanks?mode=product';

/** Where the customer goes after a purchase: the last line that names a route decides; null leaves him where he is. */
export function routeAfter(cart: readonly CartItem[]): string | null {
  const route = cart.filter((line) => line.product.onPurchaseRoute).at(-1)?.product.onPurchaseRoute ?? THANKS;
  return route === 'none' ? null : route;
}

/** The groups that a purchase lets its buyer join. */
export const joinedGroups = <G extends Stored>(cart: readonly CartItem[], groups: readonly G[], inGroup: (id: string) => boolean): G[] =>
  groups.filter(({ id }) => id !== null && !inGroup(id) && cart.some((line) => line.product.addToGroup.includes(id)));

/** What a purchase changes of its customer's rewards: a claimed line spends, one with a discount code does neither, all others earn. */
export const unitsOfPurchase = (cart: readonly CartItem[], programs: readonly RewardProgram[]): UnitChange[] =>
  cart.flatMap(({ product, quantity, rewardActive, discountActive }): UnitChange[] => {
    if (rewardActive) return [{ program: rewardActive, units: -(product.rewardCost ?? 0) * quantity }];
    if (discountActive || !product.id) return [];
    const units = (product.rewardStamps || 0) * quantity;
    return [
      ...earnedWith(programs, 'product', product.id, null, quantity),
      ...product.rewardPrograms.map((program) => ({ program, units })),
    ];
  });

/** How the purchase is counted: entered by staff for somebody else, paid, or sent unpaid. */
export const purchaseAction = (order: Order, signedIn: string | null): string =>
  order.uid !== signedIn ? 'pos' : order.paid ? `paid_${order.paymentType}` : 'send';

/** Whether a stored order can be drawn: a customer's device has written it. */
export const isOrder = ({ cart }: Pick<Order, 'cart'>): boolean =>
  Array.isArray(cart) &&
  cart.every((line) => Array.isArray(line?.product?.options) && line.product.options.every((option) => typeof option?.name === 'string'));
