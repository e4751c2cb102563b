import type { Stored } from './stored';

/** A stretch of a calendar that is taken without a booking. Outside systems write only the first three fields, and their own `event_id`. */
export interface BookingPlaceholder extends Stored {
  start: Date;
  end: Date;
  /** The calendar's bookable. */
  bookable: string;
  title?: string;
  color?: { primary: string; secondary: string };
  meta?: { type: 'placeholder'; id: '' };
  event_id?: string;
}

export const BOOKING_PLACEHOLDERS = 'bookingPlaceholders';
