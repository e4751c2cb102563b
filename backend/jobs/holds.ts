import type { BookingTime } from '../../src/records/booking-time';
import type { Context } from '../context';

/** A time that a customer has chosen and not booked yet. Its id is the customer's: a new choice gives the old one free. */
export interface Hold extends BookingTime {
  until: Date;
}

export const HOLDS = 'bookingHolds';

export async function endHolds({ own, clock }: Context): Promise<void> {
  for (const id of own.ids(HOLDS, { where: [['until', '<=', clock.now()]] })) await own.remove(`${HOLDS}/${id}`);
}
