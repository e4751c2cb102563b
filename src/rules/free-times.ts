import type { Bookable, BookableItem, RecurringUnavailability } from '../records/bookable';
import type { BookingPlaceholder } from '../records/booking-placeholder';
import type { BookingTime } from '../records/booking-time';
import { type OpeningHoursDay, WEEKDAYS } from '../records/opening-hours';
import { MINUTE } from './duration';
import { addDays, atTimeOfDay, endOfDay, startOfDay, wallClock } from './time';
import { storedNumber } from './typed-number';

export interface Period {
  start: Date;
  end: Date;
}

/** A stretch of a calendar that is taken, from its start until just before its end. */
export interface CalendarBlock extends Period {
  title: string;
  color: { primary: string; secondary: string };
  meta: {
    type: 'booking' | 'hours' | 'past' | 'recurringUnavailable' | 'placeholder';
    /** Of the booking or the blocked time; empty for one that is not stored yet. */
    id: string | null;
  };
}

export const BLOCK_COLORS = {
  red: { primary: '#ad2121', secondary: '#FAE3E3' },
  blue: { primary: '#1e90ff', secondary: '#D1E8FF' },
  yellow: { primary: '#e3bc08', secondary: '#f8fae3' },
  green: { primary: '#32a852', secondary: '#e3faea' },
  grey: { primary: '#f8f8f8', secondary: '#cccccc' },
} as const;

const DAY_MINUTES = 1440;

const later = (time: Date, minutes: number) => new Date(+time + minutes * MINUTE);

/** None for a stretch without length. */
const block = (
  type: CalendarBlock['meta']['type'],
  title: string,
  color: keyof typeof BLOCK_COLORS,
  start: Date,
  end: Date,
  id: string | null = null,
): CalendarBlock[] => (end > start ? [{ title, start, end, color: BLOCK_COLORS[color], meta: { type, id } }] : []);

/** What is left of a stretch. */
const from = (now: Date, start: Date) => (start > now ? start : now);

/** Staff see whose booking it is, everybody else only that the time is taken. */
export type TitleOf = (booking: BookingTime) => string;

/** The appointment, the second part of a split one, and the time to clear up afterwards. Each counts until its own end. */
function bookingBlocks(booking: BookingTime, title: string, now: Date): CalendarBlock[] {
  const { id, startTime, endTime, status, bookableItem: item } = booking;
  if (!startTime || !endTime) return [];
  const base = storedNumber(booking.bookable?.ongoingOptions?.baseIntervalMins);
  const color = status === 'cancelled' ? 'grey' : 'green';
  const second = later(endTime, storedNumber(item?.splitBookingGap) * base);
  const secondEnd = later(second, storedNumber(item?.splitBookingLength) * base);
  const cleared = later(endTime, storedNumber(item?.postBookingPrepLength) * base);
  return [
    ...block('booking', `Booking : ${title}`, color, from(now, startTime), endTime, id),
    ...block('booking', `Split :${title}`, color, from(now, second), secondEnd, id),
    ...block('booking', `PostPrep : ${title}`, 'grey', from(now, endTime), cleared, id),
  ];
}

const placeholderBlocks = ({ id, start, end }: BookingPlaceholder, now: Date): CalendarBlock[] =>
  block('placeholder', 'Blocked Out : Unavailable', 'yellow', from(now, start), end, id);

export const proposedBlock = (start: Date, end: Date): CalendarBlock => ({
  title: 'Proposed: Blocked Out',
  start,
  end,
  color: BLOCK_COLORS.grey,
  meta: { type: 'placeholder', id: '' },
});

/** Opening hours and where their clock hangs. */
export interface Place {
  hours: readonly OpeningHoursDay[] | null;
  zone: string | null;
}

/** The days of a place that a period touches: a week seen from another zone may touch eight. */
function daysOf({ start, end }: Period, zone: string | null): Date[] {
  const days: Date[] = [];
  for (let day = startOfDay(start, zone); day <= end; day = startOfDay(addDays(day, 1, zone), zone)) days.push(day);
  return days;
}

/** When a place opens and closes on a day. Without hours it is open all day long. */
function openOn(day: Date, { hours, zone }: Place): Period {
  const today = hours?.[wallClock(day, zone).weekday];
  if (!today) return { start: startOfDay(day, zone), end: endOfDay(day, zone) };
  return { start: atTimeOfDay(startOfDay(day, zone), today.open, zone), end: atTimeOfDay(startOfDay(day, zone), today.close, zone) };
}

/** The opening hours of each day of a period. */
export const openTimes = (period: Period, place: Place): Period[] => daysOf(period, place.zone).map((day) => openOn(day, place));

/** Closed hours, what has passed of the open ones, and the times at which the calendar is closed every week. */
function periodBlocks(place: Place, period: Period, unavailable: readonly RecurringUnavailability[], now: Date): CalendarBlock[] {
  const { zone } = place;
  return daysOf(period, zone).flatMap((day) => {
    const open = openOn(day, place);
    const weekday = WEEKDAYS[wallClock(day, zone).weekday];
    return [
      ...block('hours', 'closed', 'grey', day, open.start),
      ...block('hours', 'closed', 'grey', open.end, endOfDay(day, zone)),
      ...block('past', 'past', 'red', open.start, open.end < now ? open.end : now),
      ...unavailable
        .filter((entry) => entry.day === weekday && entry.start)
        .flatMap(({ name, start, duration }) => {
          const begin = atTimeOfDay(day, start, zone);
          const title = `Recurring Unavailability: ${name}`;
          return block('recurringUnavailable', title, 'blue', from(now, begin), later(begin, storedNumber(duration)));
        }),
    ];
  });
}

/** What may occupy a calendar, as it is stored. */
export interface Taken {
  bookings: readonly BookingTime[];
  placeholders: readonly BookingPlaceholder[];
}

/** All that a calendar is taken by. Where it may be booked twice, bookings keep nobody but the team away. */
export function calendarBlocks(
  { ongoingOptions }: Pick<Bookable, 'ongoingOptions'>,
  { bookings, placeholders }: Taken,
  place: Place,
  period: Period,
  now: Date,
  team: boolean,
  title: TitleOf = () => '',
): CalendarBlock[] {
  const counted = team || !ongoingOptions.allowFreebooking ? bookings : [];
  return [
    ...counted.flatMap((booking) => bookingBlocks(booking, title(booking), now)),
    ...periodBlocks(place, period, ongoingOptions.recurringUnavailable, now),
    ...placeholders.flatMap((placeholder) => placeholderBlocks(placeholder, now)),
  ];
}

/** A stretch as it is compared. Numbers are much quicker than dates where a whole week is searched. */
interface Span {
  start: Date | number;
  end: Date | number;
}

const isTaken = (time: number, blocks: readonly Span[]) => blocks.some(({ start, end }) => +start <= time && time < +end);

/** Whole minutes until something begins, a day at most. What begins within the minute does not count. */
export function freeMinutesAfter(time: Date | number, blocks: readonly Span[]): number {
  let free = DAY_MINUTES;
  for (const { start } of blocks) {
    const minutes = Math.trunc((+start - +time) / MINUTE);
    if (minutes > 0 && minutes < free) free = minutes;
  }
  return free;
}

/** The same backwards, from the last end. */
export function freeMinutesBefore(time: Date, blocks: readonly Period[]): number {
  let free = DAY_MINUTES;
  for (const { end } of blocks) {
    const minutes = Math.trunc((+time - +end) / MINUTE);
    if (+end - +time < MINUTE && minutes < free) free = Math.max(minutes, 0);
  }
  return free;
}

type Calendar = Pick<Bookable, 'ongoingOptions' | 'prohibitBookingXMinsPrior'>;

export const baseInterval = ({ ongoingOptions }: Pick<Bookable, 'ongoingOptions'>): number =>
  storedNumber(ongoingOptions.baseIntervalMins) || 60;

/** Whether an appointment fits at a time. What lies wholly between the parts of a split one does not matter. */
export function isFree(time: Date | number, item: BookableItem, bookable: Calendar, blocks: readonly Span[], now: Date): boolean {
  const base = baseInterval(bookable);
  const length = storedNumber(item.bookingLength);
  const gap = storedNumber(item.splitBookingGap);
  const secondLength = storedNumber(item.splitBookingLength);
  if (+time - +now <= storedNumber(bookable.prohibitBookingXMinsPrior) * MINUTE || isTaken(+time, blocks)) return false;
  const free = freeMinutesAfter(time, blocks);
  if (!gap && !secondLength) return free >= (length + storedNumber(item.postBookingPrepLength)) * base;
  const second = +time + (length + gap) * base * MINUTE;
  return free >= length * base && !isTaken(second, blocks) && freeMinutesAfter(second, blocks) >= secondLength * base;
}

/** The start times on offer in a period, in steps of the calendar's interval. */
export function freeTimes(period: Period, item: BookableItem, bookable: Calendar, blocks: readonly Period[], now: Date): Date[] {
  const step = baseInterval(bookable) * MINUTE;
  const taken = blocks.map(({ start, end }) => ({ start: +start, end: +end }));
  const times: Date[] = [];
  for (let time = +period.start + step; time <= +period.end; time += step)
    if (isFree(time, item, bookable, taken, now)) times.push(new Date(time));
  return times;
}

/** Seven lists, Sunday first. */
export const byWeekday = (times: readonly Date[], zone?: string | null): Date[][] => {
  const days = WEEKDAYS.map((): Date[] => []);
  for (const time of times) days[wallClock(time, zone).weekday].push(time);
  return days;
};

/** How long an appointment takes its customer, the gap and the second part of a split one included. */
export const wholeLength = (item: Pick<BookableItem, 'bookingLength' | 'splitBookingGap' | 'splitBookingLength'>, base: number): number =>
  base * (storedNumber(item.bookingLength) + storedNumber(item.splitBookingGap) + storedNumber(item.splitBookingLength));
