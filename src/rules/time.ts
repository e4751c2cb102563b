// The one door to the date library. The package's plain entry would bring ten times the zone data.
import moment from 'moment-timezone/moment-timezone.js';
import zones from './tz-data.json';

moment.tz.load(zones as never);

export default moment;

/** How dates and times are written, each with a use that shows what it is for. The day comes first, or people misread the others. */
const FORMATS = {
  short: 'D/M/YY, h:mm A', // 15/6/26, 9:03 AM
  own: 'h:mm a D/M/YYYY', // in the customer's own list
  ownZone: 'h:mm a D/M/YYYY z', // 3:05 pm 7/3/2026 AEDT
  dateTime: 'DD/MM/YYYY, h:mm A',
  timeDate: 'h:mm A DD/MM/YYYY',
  timeDateZone: 'h:mm A DD/MM/YYYY z',
  dayTime: 'D/M/YYYY HH:mm', // 15/6/2026 09:03
  date: 'DD/MM/YYYY',
  time: 'h:mm A',
  timeWithSeconds: 'h:mm:ss A',
  timeOfDay: 'HH:mm',
  zoneTime: 'hh:mm a zz', // 09:00 am AEST, in opening hours
  clock: 'hh:mm:ss a zz',
  day: 'ddd Do MMMM', // Sat 12th December, over the free times of a day
  freeTime: 'hh:mm a', // 09:15 am
  month: 'MMM YYYY', // over a calendar
  dayOfYear: 'D MMM',
  dayAndYear: 'D MMM YYYY',
  weekday: 'ddd', // over the column of a day, with the next line below it
  dayMonth: 'DD/M',
  picked: 'D MMM YYYY, h:mm A', // 19 Dec 2026, 2:05 PM
  reminder: 'D/M/YYYY, h:mm a', // 19/12/2026, 2:05 pm
  booking: 'ddd DD MMM h:mm A',
  classTime: 'h:mm A - ddd, D MMM YYYY',
  attended: 'h:mm A - ddd, D MMMM YYYY',
  bookedDay: 'ddd, D\u00a0MMMM\u00a0YYYY', // a narrow line breaks after the comma only
  event: 'ddd D MMM YYYY, h:mm A',
  timeFirst: 'h:mm A, ddd D MMM YYYY', // 2:00 PM, Sat 19 Dec 2026
  logged: 'D MMM YYYY, h:mm:ss A', // 19 Dec 2026, 2:05:13 PM
  invoice: 'Do MMMM YYYY, h:mm:ss a', // 19th December 2026, 3:05:09 pm
  chat: 'dddd, Do MMMM YYYY, h:mm a',
  webhook: 'DD-MMM-YYYY HH:mm:ss', // 07-Mar-2026 14:05:09
  long: 'D MMMM YYYY, h:mm A',
  sent: 'D MMMM YYYY [at] h:mm:ss A [GMT]Z', // 19 December 2026 at 3:05:09 PM GMT+10:00
  full: 'dddd, D MMMM YYYY, h:mm:ss A Z', // Saturday, 19 December 2026, 3:05:09 PM +10:00
} as const;

export type Format = keyof typeof FORMATS;

let offset: number | null = null;

/** The library keeps its first answer, but people travel while the app is open. */
export function deviceZone(): string {
  const before = offset;
  offset = new Date().getTimezoneOffset();
  return moment.tz.guess(offset !== before);
}

/** Whether clocks there may tell another time than this device. */
export const isElsewhere = (zone: string | null): boolean => !!zone && zone !== deviceZone();

export const zoneNames = (): string[] => moment.tz.names().sort();

/** An instant as the clocks of a zone show it; a missing or unknown zone is the device's. */
export const inZone = (time: Date, zone?: string | null) => moment.tz(time, zone && moment.tz.zone(zone) ? zone : deviceZone());

/** Without a zone as the device's own clock shows it. Customers store times too, so one may be anything; what is no time is not shown. */
export const show = (time: Date | null, format: Format, zone?: string | null): string =>
  time instanceof Date ? inZone(time, zone).format(FORMATS[format]) : '';

/** Text in a pattern stands between brackets or quotes; two quotes are an apostrophe. */
const TEXT = /\[[^\]]*\]|'(?:[^']|'')*'/g;
/** With the parts that other libraries write differently. */
const TOKENS = new RegExp(`${TEXT.source}|d+|D+|y+|Y+|E+|a`, 'g');
const tokenOf = (part: string): string => {
  if (part.startsWith("'")) return `[${part.slice(1, -1).replaceAll("''", "'") || "'"}]`;
  if (/^d{1,2}$/.test(part)) return part.toUpperCase(); // the day of the month
  if (/^(D{3,}|E+)$/.test(part)) return part.length > 3 ? 'dddd' : 'ddd';
  if (/^y/i.test(part)) return part.length === 2 ? 'YY' : 'YYYY';
  return part === 'a' ? 'A' : part;
};

/** In a pattern that staff have typed: "D MMM YYYY" and "d MMM yyyy" say the same. */
export const showAs = (time: Date, pattern: string): string => inZone(time).format(pattern.replace(TOKENS, tokenOf));

/** The parts of such a pattern that stand for a time. */
export const withoutText = (pattern: string): string => pattern.replace(TEXT, '');

/** "in 3 days", "2 hours ago"; nothing for what is no time. */
export const relative = (time: Date | null, now: Date): string => (time instanceof Date ? moment(time).from(now) : '');

/** Whole seconds count: what begins in this one has not passed. */
export const isPast = (time: Date | null, now: Date): boolean => time !== null && Math.floor(+time / 1000) * 1000 < +now;

/** Minutes since midnight of a time of day such as "09:00" or "9:0". */
export function minutesOf(time: string): number {
  const [hour, minute] = time.split(':').map((part) => parseInt(part, 10) || 0);
  return hour * 60 + (minute ?? 0);
}

/** The time of day in two digits each, as opening hours and daily windows are stored. */
export const timeOfDay = (minutes: number): string =>
  [Math.floor(minutes / 60), minutes % 60].map((part) => String(part).padStart(2, '0')).join(':');

/** Breaks, weekly classes and closed times are stored without leading zeros: "9:0". */
export const withoutZeros = <T extends string | null>(time: T): T => (time && time.split(':').map(Number).join(':')) as T;

/** The same as people read it: "9:00". */
export const readable = (time: string | null): string => time?.replace(/:(\d)$/, ':0$1') ?? '';

/** What the clock on the wall says: the weekday (Sunday is 0) and the minutes since midnight. */
export function wallClock(time: Date, zone?: string | null): { weekday: number; minutes: number } {
  const there = inZone(time, zone);
  return { weekday: there.day(), minutes: there.hour() * 60 + there.minute() };
}

/** The same day with another time of day; the seconds stay. */
export const atTimeOfDay = (day: Date, time: string, zone?: string | null): Date =>
  inZone(day, zone)
    .set({ hour: Math.floor(minutesOf(time) / 60), minute: minutesOf(time) % 60 })
    .toDate();

export const startOfDay = (time: Date, zone?: string | null): Date => inZone(time, zone).startOf('day').toDate();

/** The last moment of the day: what is limited to a day counts all through it. */
export const endOfDay = (time: Date, zone?: string | null): Date => inZone(time, zone).endOf('day').toDate();

/** The same time of day some days later, whatever summer time does in between. */
export const addDays = (time: Date, days: number, zone?: string | null): Date => inZone(time, zone).add(days, 'days').toDate();

const FIELDS = { date: 'YYYY-MM-DD', 'datetime-local': 'YYYY-MM-DDTHH:mm' } as const;

/** As the browser's date fields write a time: without a zone, so it has to be known on both ways. */
export const toField = (time: Date, kind: keyof typeof FIELDS, zone?: string | null): string => inZone(time, zone).format(FIELDS[kind]);

export function fromField(text: string, zone?: string | null): Date | null {
  const time = moment.tz(text, Object.values(FIELDS), true, zone && moment.tz.zone(zone) ? zone : deviceZone());
  return time.isValid() ? time.toDate() : null;
}

/** A time in ISO 8601. Without an offset of its own it is read by the clocks of `zone`. */
export function fromIso(text: string, zone?: string | null): Date | null {
  const time = moment.tz(text, moment.ISO_8601, true, zone && moment.tz.zone(zone) ? zone : deviceZone());
  return time.isValid() ? time.toDate() : null;
}
