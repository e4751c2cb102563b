import type { LocationRecord } from '../records/location';
import type { OpeningHoursDay } from '../records/opening-hours';
import { atTimeOfDay, minutesOf, wallClock } from './time';

export interface OpeningState {
  open: boolean;
  /** Before today's opening, or after today's closing. */
  preOpen: boolean;
  closed: boolean;
  withinsplit: boolean;
  todayOpen: Date | null;
  todayClose: Date | null;
  todaySplitStart: Date | null;
  todaySplitEnd: Date | null;
}

/**
 * Whether a location is open, by the clock on its wall. Today's times take over the seconds of now, so the opening and the closing minute
 * themselves are neither before nor after. A location without hours is open: nothing says when it would not be.
 */
export function openingState(
  location: Pick<LocationRecord, 'openingHours' | 'openingHoursSplits' | 'openingHoursTz'>,
  now: Date,
): OpeningState {
  const zone = location.openingHoursTz;
  const { weekday } = wallClock(now, zone);
  const today = location.openingHours?.[weekday];
  const split = location.openingHoursSplits?.[weekday];
  const time = (text: string | null | undefined) => (text ? atTimeOfDay(now, text, zone) : null);
  const between = (start: Date | null, end: Date | null) => start !== null && end !== null && now > start && now < end;

  const [todayOpen, todayClose] = [time(today?.open), time(today?.close)];
  const [todaySplitStart, todaySplitEnd] = split?.start && split.end ? [time(split.start), time(split.end)] : [null, null];
  const withinsplit = between(todaySplitStart, todaySplitEnd);
  return {
    open: !today || (between(todayOpen, todayClose) && !withinsplit),
    preOpen: todayOpen !== null && now < todayOpen,
    closed: todayClose !== null && now > todayClose,
    withinsplit,
    todayOpen,
    todayClose,
    todaySplitStart,
    todaySplitEnd,
  };
}

export const closedAllDay = (day: OpeningHoursDay): boolean => minutesOf(day.open) === minutesOf(day.close);

/** Hours cannot run past midnight. */
export const closesBeforeOpening = (day: OpeningHoursDay): boolean => minutesOf(day.close) < minutesOf(day.open);
