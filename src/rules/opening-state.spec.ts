import { LOCATION } from '../records/location';
import { blankSplits, blankWeek } from '../records/opening-hours';
import { openingState } from './opening-state';

const week = blankWeek(); // nine to five on weekdays, closed at weekends
week[1] = { day: 'monday', open: '10:30', close: '17:00' };
week[4] = { day: 'thursday', open: '18:00', close: '02:00' };
const openingHoursSplits = blankSplits();
openingHoursSplits[3] = { start: '12:0', end: '13:0' };
openingHoursSplits[5] = { start: '12:0', end: null };
const location = { ...LOCATION.blank(), openingHours: week, openingHoursSplits, openingHoursTz: 'Australia/Melbourne' };

const seen = (time: string, of = location) => {
  const { open, preOpen, closed, withinsplit } = openingState(of, new Date(time));
  return Object.entries({ open, preOpen, closed, withinsplit })
    .flatMap(([name, holds]) => (holds ? [name] : []))
    .join();
};

describe('opening state', () => {
  // 2026-06-16 is a Tuesday; winter time in Melbourne is +10.
  it.each([
    ['2026-06-16T08:59:59+10:00', 'preOpen'],
    ['2026-06-16T09:00:59+10:00', ''],
    ['2026-06-16T09:01:00+10:00', 'open'],
    ['2026-06-16T16:59:59+10:00', 'open'],
    ['2026-06-16T17:00:30+10:00', ''],
    ['2026-06-16T17:01:00+10:00', 'closed'],
    ['2026-06-17T12:00:30+10:00', 'open'],
    ['2026-06-17T12:01:00+10:00', 'withinsplit'],
    ['2026-06-17T13:00:00+10:00', 'open'],
    ['2026-06-19T12:30:00+10:00', 'open'],
    ['2026-06-18T19:00:00+10:00', 'closed'],
    ['2026-06-20T11:00:00+10:00', 'preOpen'],
    ['2026-06-20T13:00:00+10:00', 'closed'],
    // Monday there, still Sunday in UTC; then the first minute of Tuesday.
    ['2026-06-14T23:45:00Z', 'preOpen'],
    ['2026-06-15T00:45:00Z', 'open'],
    ['2026-06-15T13:59:00Z', 'closed'],
    ['2026-06-15T14:00:00Z', 'preOpen'],
    // Summer time: nine o'clock comes an hour earlier.
    ['2026-12-14T22:30:00Z', 'open'],
  ])('at %s is "%s"', (time, state) => expect(seen(time)).toBe(state));

  it('is open without hours, and takes missing breaks for none', () => {
    expect(seen('2026-06-16T03:00:00Z', { ...location, openingHours: null as never })).toBe('open');
    expect(seen('2026-06-17T12:30:00+10:00', { ...location, openingHoursSplits: null as never })).toBe('open');
  });
});
