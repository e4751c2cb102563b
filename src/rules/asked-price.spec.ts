import { BOOKABLE, type Bookable, NEW_ITEMS } from '../records/bookable';
import type { Booking } from '../records/booking';
import { CHECKOUT_SETTINGS } from '../records/checkout-settings';
import { blankDiscountCode, type DiscountCode } from '../records/discount-code';
import type { CartItem, Order } from '../records/order';
import { PRODUCT } from '../records/product';
import { PRODUCT_OPTION } from '../records/product-option';
import { newRewardRule, REWARD_PROGRAM } from '../records/reward-program';
import { SHIPPING_METHOD } from '../records/shipping-method';
import { askedForBooking, askedForOrder, type Store } from './asked-price';
import { blankForm, type BookingForm, changedForm, newBookings } from './booking';
import { linesTotal, priceLines } from './booking-price';
import { newLine, withClaim, withCode, withQuantity } from './cart';
import { orderedCopy } from './price';
import { newOrder } from './purchase';
import { cartTotals } from './totals';

const now = new Date('2027-03-01T09:00:00Z');
const tomorrow = new Date('2027-03-02T09:00:00Z');
const code = (more: Partial<DiscountCode>): DiscountCode => ({ ...blankDiscountCode(), percentage: 12.5, ...more });
const spring = code({ code: 'SPRING' });
const onlyGun = code({ code: 'GUN', type: 'fixed', fixedDiscount: 20, onlyProduct: 'gun' });
const members = code({ autoApply: true, onlyGroup: 'gold', onlyProduct: 'gun' });
const first = code({ code: 'FIRST', firstPurchase: true });
const forYoga = code({ code: 'YOGA', onlyBookable: 'yoga' });

const large = { ...PRODUCT_OPTION.blank(), id: 'large', name: 'large', price: 4.35, active: true };
const gun = { ...PRODUCT.blank(), id: 'gun', title: 'massage gun', basePrice: 199.99, options: ['large'], rewardClaimable: true };
const claims = newRewardRule({ type: 'claimer', claimerAssetType: 'product', selectedAssetId: 'gun', claimCost: 5, claimDiscount: 50 });
const card = { ...REWARD_PROGRAM.blank(), id: 'card', rewardProgramAssetConfigs: [claims] };
const post = {
  ...SHIPPING_METHOD.blank(),
  id: 'post',
  name: 'post',
  price: 9.9,
  makeFreeIfOverPriceHurdle: true,
  freeShippingPriceHurdle: 300,
};

const classes = [15, 12.5].map((price, day) => ({ ...NEW_ITEMS.recurring(`c${day}`), name: `class ${day}`, price, startTime: tomorrow }));
const cheap = { ...classes[0], id: 'cheap', price: 5, requiredGroups: ['silver'] };
const yoga: Bookable = {
  ...BOOKABLE.blank(),
  id: 'yoga',
  name: 'yoga',
  type: 'recurring',
  rewardClaimable: true,
  rewardPrograms: ['card'],
  rewardPercentageDiscount: 40,
};
yoga.recurringOptions.bookableItems = [...classes, cheap];

const store: Store = {
  codes: [spring, onlyGun, members, first, forYoga],
  programs: [card],
  customer: { uid: 'ann', lastPurchase: null, inGroup: (id) => id === 'gold' },
  now,
  product: ({ id, options }) =>
    id === 'gun' && options.every((option) => option.id === 'large')
      ? orderedCopy(
          gun,
          options.map(() => large),
        )
      : null,
  shipping: ({ id }) => (id === 'post' ? post : null),
  bookable: ({ bookableId }) => (bookableId === 'yoga' ? yoga : null),
};

const line = (quantity = 1, options = [large]): CartItem => newLine(orderedCopy(gun, options), quantity);

function order(cart: CartItem[], whole: DiscountCode | null = null, method: typeof post | null = null): Order {
  const totals = cartTotals(cart, whole, method);
  const payment = { status: '', price: totals.total, paid: false, paymentType: null, chargeId: null, inappFeesApplied: 0, tipIncluded: 0 };
  const basket = { cart, totals, code: whole, shipping: { method, address: null }, notes: null };
  return newOrder({ uid: 'ann' }, basket, payment, CHECKOUT_SETTINGS.blank(), { id: 'north', taxRate: 10 }, now);
}

it.each<[string, Order]>([
  ['options', order([line(), line(2, [])])],
  ['a typed code and shipping', order([line()], spring, post)],
  ['free shipping, one and a half of it', order([line(1.5)], null, post)],
  ["a member's price, for a quantity that was changed", order([withQuantity(withCode(line(), members), 3)])],
  ['a code for one product', order([withCode(line(2), onlyGun)])],
  ['a claim for both of two', order([withClaim(line(2), 'card', 50)])],
  ['a claim on top of a code', order([withClaim(withCode(line(2), members), 'card', 50)])],
  ['a code for a first purchase', order([line()], first)],
])('asks for an honest order what the app does, with %s', (_name, honest) => expect(askedForOrder(honest, store)).toBe(honest.price));

it.each<[string, Order, number | null]>([
  [
    'a price of his own',
    order([{ ...line(), price: 1, product: { ...gun, price: 1, basePrice: 1, options: [{ ...large, price: 0 }] } }]),
    204.34,
  ],
  ['less than nothing of something else', order([line(), { ...line(-5), price: -200 }]), null],
  ['a hundredth of it', order([line(0.01)]), null],
  ['more of it than there are numbers', order([line(1e300)]), null],
  ['a code that there is not', order([withCode(line(), code({ percentage: 99 }))], code({ code: 'MINE', percentage: 99 })), 204.34],
  ['a code with a share of his own', order([line()], { ...spring, percentage: 99 }), 178.8],
  ['a claim on a programme without one', order([withClaim(line(), 'other', 100)]), 204.34],
  ['a larger claim', order([withClaim(line(), 'card', 100)]), 102.17],
  ['shipping for nothing', order([line()], null, { ...post, price: 0 }), 214.24],
  ['a product that there is not', order([{ ...line(), product: { ...gun, id: 'none', options: [] } }]), null],
])('asks the price of the store from a customer who writes %s', (_name, forged, price) => expect(askedForOrder(forged, store)).toBe(price));

describe('for a booking', () => {
  const form = (changes: Partial<BookingForm>, items = classes): BookingForm =>
    changedForm({ ...blankForm(yoga), lines: priceLines(items, 1, null) }, changes);
  const bookings = (filled: BookingForm): Booking[] =>
    newBookings(filled, { uid: 'ann' }, { onStatusBookingNotification: [] }, { id: 'north', openingHoursTz: 'UTC' }, now);
  const ask = (booking: Booking) => askedForBooking(booking, store);
  const claim = { program: 'card', percentage: 40, cost: 5 };

  it.each<[string, BookingForm]>([
    ['several classes', form({})],
    ['three attendees', form({ attendees: 3 }, [classes[0]])],
    ['a code on each class', form({ code: forYoga })],
    ['a claim on each class', form({ claim, claimed: true })],
  ])('asks what the app does, with %s', (_name, honest) =>
    expect(bookings(honest).reduce((total, booking) => total + (ask(booking) ?? NaN), 0)).toBeCloseTo(
      linesTotal(honest.lines, honest.attendees),
    ),
  );

  const [honest] = bookings(form({}));
  it.each<[string, Partial<Booking>, number | null]>([
    ['a price of his own', { bookableItem: { ...classes[0], price: 1 } }, 15],
    ['the price of another class', { bookableItemId: 'c1' }, null],
    ['the name of another', { bookableName: 'a weekend in the mountains' }, null],
    ['a class for others', { bookableItemId: 'cheap' }, null],
    ['another time', { startTime: now }, null],
    ['a code for something else', { activeDiscountCode: members }, 15],
    ['nobody who comes', { number: 0 }, 15],
    ['what staff would read as more people', { number: '5 people' as never }, null],
    ['more people than there are numbers', { number: 1e300 }, null],
  ])('is not taken in by %s', (_name, changes, price) => expect(ask({ ...honest, ...changes })).toBe(price));
});
