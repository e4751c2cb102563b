import { BOOKABLE, type Bookable, NEW_ITEMS } from '../records/bookable';
import type { Booking } from '../records/booking';
import { bookingNews, bookingReminders } from './booking-messages';

const startTime = new Date('2026-06-16T10:00:00+10:00');
const booking = (more: Partial<Booking> = {}, terms: Partial<Bookable> = {}) =>
  ({
    bookable: { ...BOOKABLE.blank(), ...terms },
    bookableItem: { ...NEW_ITEMS.ongoing('m'), name: 'Back' },
    bookableName: 'Massage',
    startTime,
    endTime: new Date(+startTime + 3600_000),
    status: 'confirmed',
    paid: false,
    refundedAmount: 0,
    notifyOn: ['confirmed', 'paid', 'refunded'],
    locationTimezone: 'Australia/Melbourne',
    ...more,
  }) as Booking;

it('tells what has happened, in the words of the bookable, by the clock of the business', () => {
  const bodies = (subject: Booking) => bookingNews(subject, startTime).map(({ key, body }) => [key, body]);
  expect(bodies(booking())).toEqual([['confirmed', 'booking confirmed. Massage - Back : Tue 16 Jun 10:00 AM (11:00 AM)']]);
  const weekend = booking({ endTime: new Date(+startTime + 55 * 3600_000) });
  expect(bodies(weekend)).toEqual([['confirmed', 'booking confirmed. Massage - Back : Tue 16 Jun 10:00 AM (Thu 18 Jun 5:00 PM)']]);
  const statusNotifications = [
    { status: null, message: 'unfinished' },
    { status: 'refunded' as const, message: 'Back to you: $#refundedAmount#, #unknown#' },
  ];
  const changed = booking({ status: 'cancelled', refundedAmount: 4.5 }, { statusNotifications });
  expect(bodies(changed)).toEqual([['refunded-450', 'Back to you: $4.5, #unknown#']]);
  expect(bodies(booking({ notifyOn: { no: 'list' } as never }))).toEqual([]);

  const growing = { statusNotifications: [{ status: 'confirmed' as const, message: '#item#'.repeat(900) }] };
  const toString = vi.fn(() => 'x');
  for (const name of ['x'.repeat(500_000), Array(9).fill({ toString })] as string[]) {
    const bookableItem = { ...NEW_ITEMS.ongoing('m'), name };
    expect(bookingNews(booking({ bookableItem }, growing), startTime)[0].body.length).toBeLessThan(200_000);
  }
  expect(toString).not.toHaveBeenCalled();
});

it.each<[string, Partial<Booking>, Partial<Bookable>, [number, string][]]>([
  ['an hour before', {}, {}, [[-60, '"Massage" begins at 10:00 AM.']]],
  ['a day before', {}, { firstReminder: -1440 }, [[-1440, '"Massage" begins on Tue 16 Jun 10:00 AM.']]],
  [
    'before and after',
    { paid: true },
    { secondReminder: 90, bookingThanksMessage: 'Thanks!' },
    [
      [-60, '"Massage" begins at 10:00 AM.'],
      [90, 'Thanks!'],
    ],
  ],
  [
    'after, unpaid',
    {},
    { firstReminder: 90, bookingThanksMessage: 'Thanks!', bookingPaymentMessage: 'Please pay.' },
    [[90, 'Please pay.']],
  ],
  ['never, when the phone does it', { addedToCalendar: true }, {}, []],
  ['all the same', { addedToCalendar: true }, { forceAppReminder: true, bookingReminderMessage: 'Soon: #item#' }, [[-60, 'Soon: Back']]],
  ['never, for a request', { status: 'request' }, {}, []],
])('reminds %s', (_name, more, terms, expected) => {
  const reminders = bookingReminders(booking(more, terms)).map(({ at, body }) => [(+at - +startTime) / 60_000, body]);
  expect(reminders).toEqual(expected);
});
