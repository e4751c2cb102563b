import type { Stored } from './stored';

/** What an invoice reads of a booking. */
export interface Booking extends Stored {
  firstName: string | null;
  lastName: string | null;
  email: string | null;
  phone: string | null;
  startTime: Date;
  location: string | null;
  status: string;
  paid: boolean;
  paymentMethod: string | null;
  paymentAmount: number | null;
  discountApplied: number;
  refundedAmount: number;
  inappFeesApplied: number | null;
  tipIncluded: number | null;
  bookableName: string | null;
  note: string | null;
  bookable: { gst: string | null };
  bookableItem: { price: number };
}
