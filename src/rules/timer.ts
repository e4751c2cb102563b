import type { SequenceInterval } from '../records/sequence';

/** Where a run of a sequence stands. */
export interface RunState {
  currentIntervalIndex: number;
  /** The ticks that a "timer" interval has left; a "triggered" one counts on below zero while it waits. */
  currentTimeRemaining: number;
  /** Somebody has said that the current "triggered" interval is done. Said too early it counts for the next one. */
  triggerNext: boolean;
}

/** In whole seconds. What is no number counts as 0, so that every run comes to its end. */
export function lengthOf({ length }: Pick<SequenceInterval, 'length'>): number {
  const seconds = Math.floor(Number(length));
  return seconds > 0 && Number.isFinite(seconds) ? seconds : 0;
}

/** One second of a run: where it stands then, and whether an interval or the whole sequence has ended with it. */
export function tick(intervals: readonly SequenceInterval[], run: RunState): RunState & { ended: 'interval' | 'sequence' | null } {
  const { currentIntervalIndex: index, currentTimeRemaining: count, triggerNext } = run;
  const waits = intervals[index].type === 'triggered';
  const isOver = waits ? triggerNext : count <= 0;
  if (!isOver) return { ...run, currentTimeRemaining: count - 1, ended: null };

  const after = { ...run, triggerNext: triggerNext && !waits };
  const next = intervals[index + 1];
  if (!next) return { ...after, ended: 'sequence' };
  // One tick more than the first interval has: the next one's first second is still to come.
  return { ...after, currentIntervalIndex: index + 1, currentTimeRemaining: lengthOf(next) + 1, ended: 'interval' };
}

/** Whether the countdown to the end of an interval sounds at this count. One that waits counts down until it is done. */
export const countsDown = ({ countdownToEnd }: SequenceInterval, count: number): boolean => count !== 0 && count <= (countdownToEnd ?? 0);

/** The side menus that open or close at this count. */
export function menusToggled(interval: SequenceInterval, count: number): ('start' | 'end')[] {
  const elapsed = lengthOf(interval) - count;
  const menus = { end: interval.utilityToggleTimes, start: interval.featureToggleTimes };
  return (['end', 'start'] as const).filter((side) => menus[side]?.includes(elapsed));
}

/**
 * The moments at which the clock has struck since the last one, a second apart. A page in the background hears none of them and makes up for
 * them later. A clock that was set back strikes at once.
 */
export function strokes(last: number, now: number): number[] {
  if (now < last) return [now];
  return Array.from({ length: Math.floor((now - last) / 1000) }, (_, index) => last + (index + 1) * 1000);
}

/** Elapsed seconds as "HH:mm:ss"; after a day they begin anew. */
export const elapsedText = (seconds: number): string => new Date(Math.max(seconds, 0) * 1000).toISOString().slice(11, 19);

/** The same without the hours and minutes that nobody waits for: "0:45", "12:05", "1:02:03". */
export const shortTime = (text: string): string => text.replace(/^(00:0?|0)/, '');
