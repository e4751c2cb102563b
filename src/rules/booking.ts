import { BOOKABLE, type Bookable, type BookableItem, type CalendarItem, itemsOf } from '../records/bookable';
import type { Booking } from '../records/booking';
import { bookingTime, type BookingTime } from '../records/booking-time';
import type { CheckoutSettings } from '../records/checkout-settings';
import type { DiscountCode } from '../records/discount-code';
import type { LocationRecord } from '../records/location';
import type { RewardProgram } from '../records/reward-program';
import { DEFAULT_PHOTO } from '../records/user';
import { type BookingClaim, type BookingLine, linePrice, priceLines, type Reduction } from './booking-price';
import { MINUTE } from './duration';
import { baseInterval } from './free-times';
import { round, sum } from './money';
import { statusFor } from './places';
import type { Buyer, CardPaid } from './purchase';
import { earnedWith, type UnitChange } from './rewards';
import { isPast } from './time';
import { storedNumber } from './typed-number';
import { timeIn } from './untrusted';

type Times = Pick<Booking, 'startTime' | 'endTime'>;

/** Events and classes have their times. An appointment has them when they were chosen before the form was opened. */
export function timesOf({ type, eventOptions }: Bookable, item: BookableItem | null): Times {
  const { startTime = null, endTime = null } = (type === 'event' ? eventOptions : item) ?? {};
  return { startTime, endTime };
}

/** An appointment ends with its first part; what follows is worked out from its item. */
export const appointment = (bookable: Bookable, item: BookableItem, startTime: Date): Times => ({
  startTime,
  endTime: new Date(+startTime + baseInterval(bookable) * storedNumber(item.bookingLength) * MINUTE),
});

/**
 * What everybody sees of a booking. Its customer has written it on his own device, so when it ends and how many places it takes is worked out from
 * what the bookable offers. What was shown `before` stays: staff may offer it shorter by now, or to fewer people. Null for what it does not offer.
 */
export function shownTime(booking: Booking, bookable: Bookable, before: BookingTime | null): BookingTime | null {
  const item = itemsOf(bookable).find(({ id }) => id === booking.bookableItemId);
  if (!item) return null;
  const places = Math.min(Math.max(storedNumber(booking.number), 1), attendeeLimit(bookable));
  const sold = (before?.bookable && before.bookableItem ? before : { bookable, bookableItem: item, number: places }) as Booking;
  const start = timeIn(booking.startTime);
  const times = bookable.type === 'ongoing' ? start && appointment(sold.bookable, sold.bookableItem, start) : timesOf(bookable, item);
  if (!times) return null;
  const taken = { ...times, number: sold.number, bookable: sold.bookable, bookableItem: sold.bookableItem as CalendarItem };
  return bookingTime({ ...booking, ...taken, sentAt: timeIn(booking.sentAt) });
}

/** What the customer has put together on the form. Several classes are several lines. */
export interface BookingForm {
  bookable: Bookable;
  lines: readonly BookingLine[];
  attendees: number;
  /** Of an appointment. */
  time: Times | null;
  note: string | null;
  /** How he has paid in the store, if he says so. */
  paymentMethod: string | null;
  code: DiscountCode | null;
  /** The claim that he could make, and whether he does. */
  claim: BookingClaim | null;
  claimed: boolean;
}

/** The form after a change, with the prices that come of it. */
export function changedForm(form: BookingForm, changes: Partial<BookingForm>): BookingForm {
  const next = { ...form, ...changes };
  const { code, claim, claimed, attendees } = next;
  const reduction: Reduction = code ? { code } : claimed ? claim : null;
  const items = next.lines.map(({ item }) => item);
  return { ...next, lines: priceLines(items, attendees, reduction) };
}

/** One booking for each line. They have no ids yet. */
export function newBookings(
  form: BookingForm,
  customer: Buyer,
  settings: Pick<CheckoutSettings, 'onStatusBookingNotification'>,
  location: Pick<LocationRecord, 'id' | 'openingHoursTz'>,
  now: Date,
): Booking[] {
  const { bookable, lines, attendees, claim, claimed } = form;
  const single = lines.length === 1;
  const terms = single && claim ? { rewardPercentageDiscount: claim.percentage, rewardCost: claim.cost } : {};
  // Of the classes it needs its own alone; after years the others would be most of the record.
  const recurringOptions = { ...bookable.recurringOptions, bookableItems: [] };
  return lines.map((line): Booking => {
    const price = linePrice(line, attendees);
    const times = form.time ?? timesOf(bookable, line.item);
    const booking: Booking = {
      id: null,
      uid: customer.uid,
      firstName: customer.firstName ?? null,
      lastName: customer.lastName ?? null,
      email: customer.email ?? null,
      phone: customer.phone ?? null,
      photo: customer.photo ?? null,
      location: location.id,
      bookable: structuredClone({ ...bookable, ...terms, recurringOptions }),
      bookableName: bookable.name,
      bookableId: bookable.id,
      bookableItem: structuredClone({ ...line.item, ...(line.item.startTime && times), price }),
      bookableItemId: line.item.id,
      number: attendees,
      cancelledBy: null,
      paidAt: null,
      sentAt: now,
      ...times,
      note: form.note || null,
      status: statusFor(bookable, line.item),
      paid: false,
      chargeId: '',
      paymentMethod: null,
      itemSinglePrice: single ? line.base : price,
      paymentAmount: 0,
      refundedAmount: 0,
      redeemed: bookable.autoRedeem,
      mode: 'user',
      activeDiscountCode: form.code,
      discountApplied: line.off,
      claimableRewardProgram: claim?.program ?? null,
      rewardProgramActive: claimed && claim !== null,
      inappFeesApplied: 0,
      tipIncluded: 0,
      invoiceImage: null,
      invoiceNote: null,
      notifyOn: [...settings.onStatusBookingNotification] as Booking['notifyOn'],
      locationTimezone: location.openingHoursTz,
      reminders: [],
      addedToCalendar: false,
      staffAddedUrl: null,
    };
    return form.paymentMethod ? { ...booking, ...paidInStore(booking, form.paymentMethod, now) } : booking;
  });
}

type PaymentFields = Partial<
  Pick<Booking, 'paid' | 'paidAt' | 'paymentMethod' | 'paymentAmount' | 'chargeId' | 'inappFeesApplied' | 'tipIncluded'>
>;

export const paidInStore = ({ bookableItem }: Pick<Booking, 'bookableItem'>, paymentMethod: string, now: Date): PaymentFields => ({
  paid: true,
  paidAt: now,
  paymentMethod,
  paymentAmount: bookableItem.price,
});

/** A booking that staff enter at the counter; without a customer it is a guest's. One that is not paid yet carries its price all the same. */
export const counterSale = (booking: Booking, customer: Buyer | null, paymentMethod: string | null, now: Date): Booking => ({
  ...booking,
  uid: customer?.uid ?? null,
  firstName: customer?.firstName ?? null,
  lastName: customer?.lastName ?? null,
  email: customer?.email ?? null,
  phone: customer?.phone ?? null,
  photo: customer ? (customer.photo ?? null) : DEFAULT_PHOTO,
  mode: 'pos',
  ...(paymentMethod
    ? paidInStore(booking, paymentMethod, now)
    : { paid: false, paidAt: null, paymentMethod: null, paymentAmount: booking.bookableItem.price }),
});

/** What is paid together. A price is null when it is not known any more. */
type Prices = readonly (number | null)[];

/** In cents. Who cancels the cheapest of several classes gets back no more than it has cost him. */
function shareOf(amount: number, prices: Prices, place: number): number {
  const weights = prices.includes(null) || !sum(prices) ? prices.map(() => 1) : prices;
  const upTo = (count: number) => Math.floor(round((amount * sum(weights.slice(0, count))) / sum(weights)));
  return upTo(place + 1) - upTo(place);
}

/**
 * Classes that were paid together share the amount to the cent, by their prices; fees and tip cannot be told apart then. `place` is that of one among
 * them.
 */
export function paidByCard({ charge, price, inappFeesApplied, tip }: CardPaid, now: Date, prices: Prices = [], place = 0): PaymentFields {
  const payment = { paid: true, paidAt: now, paymentMethod: 'stripe', chargeId: charge.id };
  if (prices.length > 1) return { ...payment, paymentAmount: shareOf(charge.amount, prices, place) / 100, tipIncluded: null };
  return { ...payment, paymentAmount: price, inappFeesApplied, tipIncluded: tip };
}

export const attendeeLimit = ({ reservationMaxNumber }: Pick<Bookable, 'reservationMaxNumber'>): number => reservationMaxNumber ?? 1000;

/** Whether the form can be sent: a time is known, and somebody comes. */
export function isComplete({ bookable, lines, attendees, time }: Pick<BookingForm, 'bookable' | 'lines' | 'attendees' | 'time'>): boolean {
  const timed = bookable.type === 'event' || !!time?.startTime || lines.every(({ item }) => item.startTime);
  const counted = !bookable.showBookingNumber || (attendees >= 1 && attendees <= attendeeLimit(bookable));
  return lines.length > 0 && timed && counted;
}

/** Which buttons a form shows for its price. Who has paid in the store does not pay by card. */
export const waysToBook = (
  { inappPayment }: Pick<Bookable, 'inappPayment'>,
  price: number,
  paymentMethod: string | null,
  cards: boolean,
) => ({
  send: inappPayment !== 'required' || price === 0,
  pay: cards && inappPayment !== 'unavailable' && price > 0 && !paymentMethod,
});

/** Customers write bookings on their own devices: one without these cannot be shown. */
export const isBooking = ({ bookable, bookableItem, startTime }: Booking): boolean =>
  !!bookable && !!bookableItem && (!startTime || startTime instanceof Date);

/** What the booking's own terms allow at this moment, whoever looks at it. */
export function offersOf({ bookable, bookableItem, status, paid, redeemed, startTime, endTime, staffAddedUrl }: Booking, now: Date) {
  const live = status !== 'cancelled';
  const price = storedNumber(bookableItem.price);
  return {
    waitlist: status === 'request' && bookable.type === 'recurring' && !isPast(startTime, now),
    redeem: bookable.allowUserRedeem && !redeemed && live,
    pay: paid === false && price > 0 && bookable.inappPayment !== 'unavailable' && live,
    markPaid: bookable.allowUserMarkPaid && !paid && price !== 0 && live,
    staffLink: !!staffAddedUrl,
    bookingLink: !!bookable.onBookRoute && endTime !== null && endTime > now,
  };
}

/** Where the customer is thanked; of several classes no single status can be told. */
export const thanksRoute = (bookings: readonly Pick<Booking, 'bookableId' | 'status'>[]): string => {
  const [{ bookableId, status }] = bookings;
  return `/thanks?mode=bookable&id=${bookableId}${bookings.length === 1 ? `&status=${status}` : ''}`;
};

/** What a booking earns its customer in each of the bookable's own programmes. */
export const stampsEarned = (bookings: readonly Pick<Booking, 'bookable' | 'bookableItem'>[]): number => {
  const counted = bookings.length === 1 ? bookings : bookings.filter(({ bookableItem }) => bookableItem.rewardEarner);
  return counted.reduce((stamps, { bookable }) => stamps + storedNumber(bookable.rewardStamps), 0);
};

/** For the start of a form and for tests. */
export const blankForm = (bookable: Bookable = BOOKABLE.blank()): BookingForm => ({
  bookable,
  lines: [],
  attendees: 1,
  time: null,
  note: null,
  paymentMethod: null,
  code: null,
  claim: null,
  claimed: false,
});

/** What bookings that are sent together change of their customer's rewards. Whoever pays with stamps earns none. */
export function unitsOfBookings(
  bookings: readonly Booking[],
  claim: BookingClaim | null,
  programs: readonly RewardProgram[],
): UnitChange[] {
  const [{ bookable, bookableId, bookableItemId, rewardProgramActive }, ...others] = bookings;
  if (rewardProgramActive) return claim ? [{ program: claim.program, units: -claim.cost }] : [];
  const part = others.length ? null : bookableItemId;
  const units = stampsEarned(bookings);
  return [
    ...earnedWith(programs, 'bookable', String(bookableId), part, bookings.length),
    ...bookable.rewardPrograms.map((program) => ({ program, units })),
  ];
}
