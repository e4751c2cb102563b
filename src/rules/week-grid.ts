import type { Period } from './free-times';
import { addDays, inZone, show, startOfDay } from './time';

/** The week that holds a time, from Sunday's first moment to Saturday's last. */
export function weekOf(time: Date, zone?: string | null): Period {
  const week = inZone(time, zone);
  return { start: week.clone().startOf('week').toDate(), end: week.clone().endOf('week').toDate() };
}

/** "27 Dec 2026 - 2 Jan 2027", and within a year "3 Jan - 9 Jan 2027". */
export function weekTitle({ start, end }: Period, zone?: string | null): string {
  const sameYear = inZone(start, zone).year() === inZone(end, zone).year();
  return `${show(start, sameYear ? 'dayOfYear' : 'dayAndYear', zone)} - ${show(end, 'dayAndYear', zone)}`;
}

export const daysOfWeek = ({ start }: Period, zone?: string | null): Date[] =>
  Array.from({ length: 7 }, (_, day) => startOfDay(addDays(start, day, zone), zone));

/** The rows of a day, each with the time at which it begins: null where the clocks leave it out. `toHour` is the last hour shown. */
export const segmentsOf = (day: Date, fromHour: number, toHour: number, perHour: number, zone?: string | null): (Date | null)[] =>
  Array.from({ length: (toHour - fromHour + 1) * perHour }, (_, row) => {
    const hour = fromHour + Math.floor(row / perHour);
    const time = inZone(day, zone).set({ hour, minute: ((row % perHour) * 60) / perHour });
    return time.hour() === hour ? time.toDate() : null;
  });

/** Where a block stands in the column of its day, in shares of the column. */
export interface Placed<T> {
  block: T;
  top: number;
  height: number;
  /** Blocks that overlap stand side by side. */
  left: number;
  width: number;
}

/** What a day shows, by the clock on the wall. */
export function placedOn<T extends Period>(
  day: Date,
  blocks: readonly T[],
  fromHour: number,
  toHour: number,
  zone?: string | null,
): Placed<T>[] {
  const nextDay = startOfDay(addDays(day, 1, zone), zone);
  const [first, last] = [fromHour * 60, (toHour + 1) * 60];
  const minutes = (time: Date) => {
    if (time <= day) return first;
    if (time >= nextDay) return last;
    const there = inZone(time, zone);
    return Math.min(Math.max(there.hour() * 60 + there.minute(), first), last);
  };
  const shown = blocks
    .filter(({ start, end }) => start < nextDay && end > day)
    .map((block) => ({ block, from: minutes(block.start), to: minutes(block.end) }))
    .filter(({ from, to }) => to > from)
    .sort((one, other) => one.from - other.from);

  const placed: Placed<T>[] = [];
  let group: (typeof shown)[number][][] = [];
  let groupEnd = first;
  const close = () => {
    group.forEach((lane, place) => {
      for (const { block, from, to } of lane) {
        const whole = last - first;
        placed.push({
          block,
          top: (from - first) / whole,
          height: (to - from) / whole,
          left: place / group.length,
          width: 1 / group.length,
        });
      }
    });
    group = [];
  };
  for (const entry of shown) {
    if (entry.from >= groupEnd) close();
    const lane = group.find((each) => (each.at(-1)?.to ?? 0) <= entry.from);
    if (lane) lane.push(entry);
    else group.push([entry]);
    groupEnd = Math.max(groupEnd, entry.to);
  }
  close();
  return placed;
}

/** The hours that a calendar shows, the last one included: those of all its open times as this device sees them. It only ever widens. */
export function hoursShown(open: readonly Period[], before = { from: 12, to: 12 }, zone?: string | null): { from: number; to: number } {
  let { from, to } = before;
  for (const { start, end } of open) {
    const close = inZone(end, zone);
    from = Math.min(from, inZone(start, zone).hour());
    to = Math.max(to, close.minute() === 0 ? close.hour() - 1 : close.hour());
  }
  return { from, to };
}
