import type { ChosenTimes, Recurrance, Reminder } from '../records/reminder';
import { inZone, minutesOf } from './time';

/** The time of day in UTC as schedules are stored: "7:5" is five past seven. */
export const utcTime = (time: Date): string => `${time.getUTCHours()}:${time.getUTCMinutes()}`;

/** The stored rule for what somebody has chosen. A day that this month lacks rolls over into the next. */
export function recurranceOf({ repeat, day, time, zone }: ChosenTimes, now: Date): Recurrance {
  const minutes = minutesOf(time);
  const there = inZone(now, zone).set({ hour: Math.floor(minutes / 60), minute: minutes % 60 });
  if (repeat === 'weekly') there.day(day ?? 0);
  if (repeat === 'monthly') there.date(day ?? 1);
  const at = there.toDate();
  return {
    daily: repeat === 'daily',
    weekly: repeat === 'weekly' ? at.getUTCDay() : null,
    monthly: repeat === 'monthly' ? at.getUTCDate() : null,
    time: utcTime(at),
  };
}

type Repeating = Pick<Reminder, 'recurrance' | 'chosen'>;

/** A record that does not say what was chosen goes by the clock of UTC. */
function timesOf({ recurrance: { daily, weekly, monthly, time }, chosen }: Repeating): ChosenTimes | null {
  if (chosen) return chosen;
  if (time === null) return null;
  const at = { time, zone: 'UTC' };
  if (daily) return { ...at, repeat: 'daily', day: null };
  if (weekly !== null) return { ...at, repeat: 'weekly', day: weekly };
  return monthly === null ? null : { ...at, repeat: 'monthly', day: monthly };
}

/** Every monthly day comes within two months. */
const FAR = 62;

/**
 * When it comes next. The time of day stays when the clocks change: one that they skip comes an hour later, one that they repeat comes once. A day
 * that a month lacks is its last.
 */
export function nextRun(reminder: Repeating, after: Date): Date | null {
  const times = timesOf(reminder);
  if (!times) return null;
  const { repeat, day, time, zone } = times;
  const minutes = minutesOf(time);
  const today = inZone(after, zone).startOf('day');
  for (let ahead = 0; ahead <= FAR; ahead++) {
    const then = today.clone().add(ahead, 'days');
    if (repeat === 'weekly' && then.day() !== day) continue;
    if (repeat === 'monthly' && then.date() !== Math.min(day ?? 0, then.daysInMonth())) continue;
    const at = then.set({ hour: Math.floor(minutes / 60), minute: minutes % 60 }).toDate();
    if (at > after) return at;
  }
  return null;
}
