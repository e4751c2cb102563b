import type { Bookable, BookableItem, BookingNews } from './bookable';
import type { DiscountCode } from './discount-code';
import type { Stored } from './stored';

export type BookingStatus = 'request' | 'confirmed' | 'cancelled';

/**
 * One customer's reservation of one item, stored twice under one id: for staff, and for the customer if he has an account. It carries the
 * bookable and the item as they were when it was made, and every later rule reads these copies. Amounts are in the location's currency.
 */
export interface Booking extends Stored {
  /** Null for a guest at the counter. */
  uid: string | null;
  firstName: string | null;
  lastName: string | null;
  email: string | null;
  phone: string | null;
  photo: string | null;
  location: string | null;
  bookable: Bookable;
  bookableName: string | null;
  bookableId: string | null;
  /** Its price is that of the booking: for all attendees, after any code or claim. */
  bookableItem: BookableItem;
  bookableItemId: string | null;
  /** Attendees. */
  number: number;
  cancelledBy: 'staff' | 'user' | null;
  paidAt: Date | null;
  sentAt: Date;
  startTime: Date | null;
  /** Of a split appointment the end of its first part. */
  endTime: Date | null;
  note: string | null;
  status: BookingStatus;
  paid: boolean;
  /** Empty without a card payment. Classes that were paid together share one charge. */
  chargeId: string;
  /** "stripe" for a card, a method of the store, or null while it is unpaid. */
  paymentMethod: string | null;
  /** For one attendee, before any code or claim. */
  itemSinglePrice: number;
  /** What was paid, fees and tip included. */
  paymentAmount: number;
  refundedAmount: number;
  redeemed: boolean;
  /** "pos" for one that staff entered at the counter. */
  mode: 'user' | 'pos';
  activeDiscountCode: DiscountCode | null;
  /** What the code or the claim has taken off. */
  discountApplied: number;
  /** The programme that could pay for a claim, whether or not it was made. */
  claimableRewardProgram: string | null;
  rewardProgramActive: boolean;
  inappFeesApplied: number | null;
  tipIncluded: number | null;
  invoiceImage: string | null;
  invoiceNote: string | null;
  /** What the customer wants to be told. */
  notifyOn: BookingNews[];
  locationTimezone: string | null;
  reminders: unknown[];
  addedToCalendar: boolean;
  /** An address of the app or of the web, for the customer. */
  staffAddedUrl: string | null;
}

/** `id` is the one that the booking had; the document in the archive has another. */
export type ArchivedBooking = Booking;

export const BOOKINGS = 'bookings';
export const BOOKINGS_ARCHIVE = 'bookingsArchive';
export const customerBookingsPath = (uid: string) => `users/${uid}/bookings`;
export const customerBookingPath = ({ id, uid }: Pick<Booking, 'id' | 'uid'>): string | null => uid && `${customerBookingsPath(uid)}/${id}`;

/** Both copies of a booking: the desk's, then the customer's own if he has an account. */
export const bookingCopies = (booking: Pick<Booking, 'id' | 'uid'>): string[] =>
  [`${BOOKINGS}/${booking.id}`, customerBookingPath(booking)].filter((path) => path !== null);
