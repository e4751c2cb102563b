import { type Bookable, type BookableItem, itemsOf } from '../records/bookable';
import type { Booking } from '../records/booking';
import type { DiscountCode } from '../records/discount-code';
import type { CartItem, CartProduct, Order } from '../records/order';
import type { RewardProgram } from '../records/reward-program';
import type { ShippingMethod } from '../records/shipping-method';
import { timesOf } from './booking';
import { linePrice, priceLines } from './booking-price';
import { newLine, withClaim, withCode } from './cart';
import { near } from './class-dates';
import { type Claimant, type DiscountUse, grantedCode } from './discount';
import { isFor } from './places';
import { largestClaim } from './rewards';
import { cartTotals } from './totals';
import { storedNumber } from './typed-number';

/** The store as one customer finds it at this moment. What it does not offer is null. */
export interface Store {
  codes: readonly DiscountCode[];
  programs: readonly RewardProgram[];
  customer: Claimant;
  now: Date;
  /** What was put into a cart, with its chosen options, at the price that the store asks for it. */
  product(copy: CartProduct): CartProduct | null;
  shipping(method: ShippingMethod): ShippingMethod | null;
  /** As it was offered when it was booked. */
  bookable(booking: Booking): Bookable | null;
}

const granted = ({ codes, customer, now }: Store, code: DiscountCode | null, use: DiscountUse) =>
  grantedCode(codes, code, use, customer, now);

/** Past this nobody buys anything, and the price would be no number any more. */
const MOST_UNITS = 1_000_000;

/** How many things or people a customer's device names. Null for what is none: staff would read "5 people", or a hundredth of a thing. */
function unitsIn(value: unknown): number | null {
  const units = storedNumber(value);
  return units >= 1 && units <= MOST_UNITS ? units : null;
}

function askedLine({ product: copy, quantity, discountActive, rewardActive }: CartItem, store: Store): CartItem | null {
  const [product, units] = [store.product(copy), unitsIn(quantity)];
  if (!product || !units) return null;
  const line = withCode(newLine(product, units), granted(store, discountActive, { kind: 'line', id: product.id }));
  return rewardActive ? withClaim(line, rewardActive, largestClaim(store.programs, rewardActive, 'product', product)) : line;
}

/** What the store asks for an order, whatever its customer's device has written into it. Null for what it does not offer like that. */
export function askedForOrder({ cart, discountCode, shippingMethod }: Order, store: Store): number | null {
  const lines = cart.map((line) => askedLine(line, store)).filter((line) => line !== null);
  const method = shippingMethod && store.shipping(shippingMethod);
  if (lines.length < cart.length || (shippingMethod && !method)) return null;
  return cartTotals(lines, granted(store, discountCode, { kind: 'order' }), method).total;
}

const isAsOffered = (booking: Booking, bookable: Bookable, item: BookableItem): boolean => {
  const { startTime } = timesOf(bookable, item);
  const named = booking.bookableName === bookable.name && booking.bookableItem.name === item.name;
  return named && (!startTime || near(startTime, booking.startTime));
};

/** The same for a booking. */
export function askedForBooking(booking: Booking, store: Store): number | null {
  const { activeDiscountCode, rewardProgramActive, claimableRewardProgram: program } = booking;
  const bookable = store.bookable(booking);
  const item = bookable && itemsOf(bookable).find(({ id }) => id === booking.bookableItemId);
  const number = unitsIn(booking.number || 1); // somebody comes
  if (!item || !number || !isFor(item, store.customer.inGroup) || !isAsOffered(booking, bookable, item)) return null;
  const code = granted(store, activeDiscountCode, { kind: 'booking', id: bookable.id });
  const percentage = rewardProgramActive && program ? largestClaim(store.programs, program, 'bookable', bookable, item.id) : 0;
  const [line] = priceLines([item], number, code ? { code } : { percentage });
  return linePrice(line, number);
}
