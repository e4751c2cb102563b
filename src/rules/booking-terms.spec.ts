import { BOOKABLE, type Bookable, NEW_ITEMS } from '../records/bookable';
import type { Booking } from '../records/booking';
import { bookingTerms } from './booking-terms';

const booking = (bookable: Partial<Bookable>, item: object = {}): Booking =>
  ({
    bookable: { ...BOOKABLE.blank(), name: 'Massage', allowUserCancel: true, ...bookable },
    bookableItem: { ...NEW_ITEMS.ongoing('a'), name: 'Back', price: 50, bookingLength: 3, ...item },
    startTime: new Date('2026-06-16T10:00:00Z'),
    endTime: new Date('2026-06-16T10:45:00Z'),
  }) as Booking;
const quarters = { ...BOOKABLE.blank().ongoingOptions, baseIntervalMins: '15' };

it.each<[string, Booking[], RegExp[]]>([
  [
    'an appointment',
    [booking({ type: 'ongoing', ongoingOptions: quarters, userCantCancelWithinXDaysPrior: 2 }, { postBookingPrepLength: 1 })],
    [/^BOOKABLE: Massage\. {2}.*\(aud\)$/, /^VARIANT: Back/, /be 45 mins\. \(.* allow 15 mins/, /within 2 days/, /: On permitted .* 100%/],
  ],
  [
    'a free event',
    [booking({ type: 'event' }, { price: 0 })],
    [/^B/, /^V/, /^TIME: Begins at .* & concludes at/, /any time/, /Not applicable/],
  ],
  [
    'what only staff can cancel',
    [booking({ type: 'event', allowUserCancel: false, userCantCancelWithinXDaysPrior: 2 })],
    [/^B/, /^V/, /^TIME/, /: Please contact our staff/, /: Please ask our staff/],
  ],
  [
    'several classes',
    [booking({ type: 'recurring' }), booking({ type: 'recurring' })],
    [/^B/, /Multiple/, /any time/, /100% of any payment/],
  ],
])('tells the terms of %s', (_name, bookings, expected) => {
  const terms = bookingTerms(bookings, 'aud');
  expect(terms).toHaveLength(expected.length);
  expected.forEach((words, place) => expect(terms[place]).toMatch(words));
});
