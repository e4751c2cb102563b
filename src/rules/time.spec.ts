import { addDays, atTimeOfDay, inZone, minutesOf, show, startOfDay, wallClock, zoneNames } from './time';

const MELBOURNE = 'Australia/Melbourne';
const at = (iso: string) => new Date(iso);

describe('time', () => {
  it('knows every zone and its abbreviations, also far ahead', () => {
    expect(zoneNames()).toEqual(expect.arrayContaining([MELBOURNE, 'US/Pacific', 'Asia/Kolkata']));
    expect(Intl.supportedValuesOf('timeZone').filter((zone) => inZone(new Date(), zone).tz() !== zone)).toEqual([]);
    expect(show(at('2026-06-15T23:03:00Z'), 'zoneTime', MELBOURNE)).toBe('09:03 am AEST');
    expect(show(at('2045-12-24T23:03:00Z'), 'zoneTime', MELBOURNE)).toBe('10:03 am AEDT');
    expect(inZone(at('2026-06-15T00:00:00Z'), 'Nowhere/Atall').format()).toBe(inZone(at('2026-06-15T00:00:00Z')).format());
  });

  it('notices that the device has travelled', () => {
    const there = (zone: string) => {
      vi.stubEnv('TZ', zone);
      return show(at('2026-06-15T23:03:00Z'), 'dateTime');
    };
    expect(['Pacific/Auckland', 'America/Los_Angeles'].map(there)).toEqual(['16/06/2026, 11:03 AM', '15/06/2026, 4:03 PM']);
    vi.unstubAllEnvs();
  });

  it('reads both spellings of a time of day', () => {
    expect(['09:00', '9:0', '17:45', '0:15'].map(minutesOf)).toEqual([540, 540, 1065, 15]);
  });

  it('follows the wall clock of a zone through a change to summer time', () => {
    const saturday = at('2026-10-03T09:30:20+10:00'); // the night after, clocks go from 2 to 3
    const sunday = addDays(saturday, 1, MELBOURNE);
    expect(sunday).toEqual(at('2026-10-04T09:30:20+11:00'));
    expect(startOfDay(sunday, MELBOURNE)).toEqual(at('2026-10-04T00:00:00+10:00'));
    expect(atTimeOfDay(startOfDay(sunday, MELBOURNE), '17:15', MELBOURNE)).toEqual(at('2026-10-04T17:15:00+11:00'));
    expect(wallClock(at('2026-10-03T13:59:00Z'), MELBOURNE)).toEqual({ weekday: 6, minutes: 23 * 60 + 59 });
    expect(wallClock(at('2026-10-03T14:00:00Z'), MELBOURNE)).toEqual({ weekday: 0, minutes: 0 });
  });
});
