import { addDays, inZone } from './time';

/** When something may be due, by the words on its chip. */
export const DUE = ['Now', 'Tomorrow', 'ThreeDays', 'Next Week'] as const;
export type Due = (typeof DUE)[number];

const DAYS = { Now: 0, Tomorrow: 1, ThreeDays: 3 } as const;

/** The next five minutes of the clock, so many days on; "Next Week" is its Sunday morning. */
export function dueTime(due: Due, now: Date, zone?: string | null): Date {
  const base = inZone(now, zone);
  base.add(5 - (base.minute() % 5), 'minutes');
  if (due === 'Next Week') return base.day(7).set({ hour: 8, minute: 0, second: 59, millisecond: 999 }).toDate();
  return addDays(base.toDate(), DAYS[due], zone);
}
