/*
 * Checks which start times a calendar offers, following the path the code itself takes:
 * `calendarBlocks` turns opening hours, bookings and closed times into taken stretches, and
 * `freeTimes` then steps through the period and keeps the starts that fit between them. Both get
 * the same calendar and the same `now`, which is passed in so that results do not depend on the
 * day the tests run. Times are compared as wall clock times in Melbourne.
 */
import { BOOKABLE, type CalendarItem, NEW_ITEMS } from '../records/bookable';
import type { BookingTime } from '../records/booking-time';
import { WEEKDAYS } from '../records/opening-hours';
import { byWeekday, calendarBlocks, freeMinutesBefore, freeTimes, type Place } from './free-times';
import { inZone } from './time';
import { weekOf } from './week-grid';

const MELBOURNE = 'Australia/Melbourne';
const at = (iso: string) => new Date(iso);
/**
 * The same hours for all seven days. The unpadded "9:0" is deliberate input: it has to be read as
 * nine o'clock.
 */
const nine = (hours = ['9:0', '17:00']): Place => ({
  hours: WEEKDAYS.map((day) => ({ day, open: hours[0], close: hours[1] })),
  zone: MELBOURNE,
});

/**
 * `interval` may be a number or a text, as both have to give the same steps. `notice` is in
 * minutes.
 */
const calendar = (interval: number | string, more: Partial<ReturnType<typeof BOOKABLE.blank>['ongoingOptions']> = {}, notice = 0) => {
  const blank = BOOKABLE.blank();
  return { ...blank, prohibitBookingXMinsPrior: notice, ongoingOptions: { ...blank.ongoingOptions, baseIntervalMins: interval, ...more } };
};
const item = (more: Partial<CalendarItem>): CalendarItem => ({ ...NEW_ITEMS.ongoing('i'), ...more });
/**
 * The lengths of the booking count in steps of its own calendar, 15 minutes here, so a gap of 2 is
 * half an hour.
 */
const booked = (start: string, end: string, lengths: object = {}): BookingTime =>
  ({
    id: 'b',
    status: 'confirmed',
    startTime: at(start),
    endTime: at(end),
    bookableItem: lengths,
    bookable: { ongoingOptions: { baseIntervalMins: '15' } },
  }) as BookingTime;

/** A Tuesday in June; the business is in Melbourne, whatever the device says. */
const TUESDAY = '2026-06-16';
/**
 * Melbourne is ten hours ahead of UTC in June, without daylight saving time.
 */
const on = (time: string) => `${TUESDAY}T${time}:00+10:00`;
const day = { start: at(on('00:00')), end: at(on('23:59')) };

/**
 * By default it is two weeks before the Tuesday, so nothing has passed and no notice is missed.
 */
function free(
  bookable = calendar(15),
  wanted = item({ bookingLength: 4 }),
  bookings: BookingTime[] = [],
  now = '2026-06-01T00:00:00Z',
  team = false,
) {
  const blocks = calendarBlocks(bookable, { bookings, placeholders: [] }, nine(), day, at(now), team);
  return freeTimes(day, wanted, bookable, blocks, at(now)).map((time) => inZone(time, MELBOURNE).format('HH:mm'));
}

describe('free times', () => {
  it('fit whole between opening and closing, with the time to clear up', () => {
    const whole = free();
    // An hour fits from 09:00 to 16:00 in quarter steps: 7 × 4 + 1 = 29 starts. One more step for
    // clearing up moves the last start to 15:45.
    expect([whole.length, whole[0], whole.at(-1)]).toEqual([29, '09:00', '16:00']);
    expect(free(calendar('15'), item({ bookingLength: 4, postBookingPrepLength: 1 })).at(-1)).toBe('15:45');
  });

  // Half an hour, half an hour of gap, half an hour again: started at 09:00, it leaves 09:30 to
  // 10:00 to others.
  const split = item({ bookingLength: 2, splitBookingGap: 2, splitBookingLength: 2 });
  // Without a gap the second part begins at 09:30, right where the booking of its case lies.
  const straight = item({ bookingLength: 2, splitBookingLength: 2 });
  it.each<[string, CalendarItem, BookingTime[], string[], string[]]>([
    ['a booking', item({ bookingLength: 4 }), [booked(on('13:00'), on('14:00'))], ['12:00', '14:00'], ['12:15', '13:00', '13:45']],
    ['a booking in the gap', split, [booked(on('09:30'), on('10:00'))], ['09:00'], ['09:15']],
    ['a booking after a part without gap', straight, [booked(on('09:30'), on('10:00'))], ['10:00'], ['09:00']],
    [
      'the second part and the cleaning of another',
      item({ bookingLength: 1 }),
      [
        booked(on('10:00'), on('10:30'), { splitBookingGap: 2, splitBookingLength: 1 }),
        booked(on('14:00'), on('14:30'), { postBookingPrepLength: 2 }),
      ],
      ['10:30', '11:15', '15:00'],
      ['11:00', '14:30', '14:45'],
    ],
  ])('leave room for %s', (_name, wanted, bookings, offered, taken) => {
    const times = free(calendar(15), wanted, bookings);
    expect(times).toEqual(expect.arrayContaining(offered));
    // Compares with an empty list, so a failure names the times that were wrongly offered.
    expect(times.filter((time) => taken.includes(time))).toEqual([]);
  });

  it('keep the second part of a booking whose first one is over', () => {
    const bookings = [booked(on('10:00'), on('10:30'), { splitBookingGap: 2, splitBookingLength: 2 })];
    // At 10:40 the first part is over, but the second still takes 11:00 to 11:30. A quarter of an
    // hour fits at 10:45 and then not before 11:30.
    expect(free(calendar(15), item({ bookingLength: 1 }), bookings, on('10:40')).slice(0, 2)).toEqual(['10:45', '11:30']);
  });

  it('ask for notice, and more than that', () => {
    // Two hours from 10:00 end at 12:00, and a start exactly then is still refused, so the next
    // step is the first on offer.
    expect(free(calendar(15, {}, 120), item({ bookingLength: 1 }), [], on('10:00'))[0]).toBe('12:15');
  });

  it('can be booked twice by customers where staff say so, never by staff', () => {
    const open = calendar(15, { allowFreebooking: true });
    const bookings = [booked(on('09:00'), on('17:00'))];
    // The booking fills the whole opening time. Customers still get all 29 starts, as it is not
    // counted for them; for the team it leaves none.
    expect([free(open, undefined, bookings).length, free(open, undefined, bookings, undefined, true).length]).toEqual([29, 0]);
  });

  it('respect weekly closed times, and pass over unfinished entries', () => {
    const entry = { id: 'u', name: 'class', duration: 60 };
    // Of the four entries the first alone closes anything here, from 09:00 to 10:00. The others
    // belong to another day or lack a day or a start.
    const closed = calendar(60, {
      recurringUnavailable: [
        { ...entry, day: 'tuesday', start: '9:0' },
        { ...entry, day: 'monday', start: '10:0' },
        { ...entry, day: '', start: '11:0' },
        { ...entry, day: 'tuesday', start: '' },
      ],
    });
    expect(free(closed, item({ bookingLength: 1 }))).toEqual(['10:00', '11:00', '12:00', '13:00', '14:00', '15:00', '16:00']);
  });

  it.each([
    ['forward', '2026-10-04T12:00:00Z'],
    ['back', '2026-04-05T12:00:00Z'],
  ])('follow the wall clock of the business in the week when the clocks go %s, seen from elsewhere', (_name, time) => {
    const now = new Date(+at(time) - 14 * 24 * 3600_000);
    // The week is cut in Tokyo, so its edges are not midnights in Melbourne. The zones differ by
    // whole hours, which keeps nine o'clock on the hourly steps.
    const week = weekOf(at(time), 'Asia/Tokyo');
    const bookable = calendar(60);
    const blocks = calendarBlocks(bookable, { bookings: [], placeholders: [] }, nine(), week, now, false);
    const days = byWeekday(freeTimes(week, item({ bookingLength: 8 }), bookable, blocks, now), MELBOURNE);
    // Eight hours fill 9:00 to 17:00 exactly, so a day has one possible start. Opening hours off
    // by an hour after the clocks change would show as another time.
    expect(days.map((times) => times.map((free) => inZone(free, MELBOURNE).format('H:mm')).join())).toEqual(Array(7).fill('9:00'));
  });

  it('are none on a closed day, and all day long at a place without hours', () => {
    const hour = item({ bookingLength: 1 });
    const count = (place: Place) => {
      const blocks = calendarBlocks(calendar(60), { bookings: [], placeholders: [] }, place, day, at('2026-06-01T00:00:00Z'), false);
      return freeTimes(day, hour, calendar(60), blocks, at('2026-06-01T00:00:00Z')).length;
    };
    // Opening and closing at noon leaves two closed stretches that meet, so nothing is free.
    // Without hours the starts run from 01:00 to 23:00, as the search begins one step after the
    // period does.
    expect([count(nine(['12:00', '12:00'])), count({ hours: null, zone: MELBOURNE })]).toEqual([0, 23]);
  });
});

it('finds the gap around a time for a block of any length', () => {
  const taken = [
    { start: at(on('00:00')), end: at(on('10:30')) },
    { start: at(on('17:00')), end: at(on('23:59')) },
  ];
  // The last end before 11:00 is 10:30; the block that ends at 23:59 lies ahead and is passed
  // over.
  expect(freeMinutesBefore(at(on('11:00')), taken)).toBe(30);
  // A block that ends at this very moment leaves no gap.
  expect(freeMinutesBefore(at(on('10:30')), taken)).toBe(0);
});
