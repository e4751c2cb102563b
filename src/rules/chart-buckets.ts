import { addDays, inZone } from './time';

export const CHART_INTERVALS = ['day', 'week', 'month', 'year'] as const;
export type ChartInterval = (typeof CHART_INTERVALS)[number];

export const isChartInterval = (text: string | null): text is ChartInterval => CHART_INTERVALS.some((interval) => interval === text);

/** A link can ask for any number of them; nobody can read more. */
const MOST = 1000;

/** The intervals of a chart by the clocks of a zone, oldest first, each as the moment when it begins. The first one holds `since`. */
export function chartIntervals(interval: ChartInterval, since: Date, now: Date, zone?: string): Date[] {
  const starts: Date[] = [];
  const start = inZone(now, zone).startOf(interval);
  do {
    starts.unshift(start.toDate());
    start.subtract(1, interval);
  } while (starts[0] > since && starts.length < MOST);
  return starts;
}

/** How many of the times lie in each interval. */
export function countIn(starts: readonly Date[], interval: ChartInterval, times: readonly Date[], zone?: string): number[] {
  const counts = new Map(starts.map((start) => [+start, 0]));
  for (const time of times) {
    const start = +inZone(time, zone).startOf(interval);
    const count = counts.get(start);
    if (count !== undefined) counts.set(start, count + 1);
  }
  return [...counts.values()];
}

const DAY_LABELS: [below: number, format: string][] = [
  [8, 'dd'], // Mo
  [32, 'Do'], // 1st
  [366, 'Do MMM'], // 1st Jan
  [Infinity, 'D M YY'],
];

/** The longer the chart, the more an interval has to say about itself. */
export function intervalLabel(start: Date, interval: ChartInterval, days: number, zone?: string): string {
  const formats = {
    day: () => (DAY_LABELS.find(([below]) => days < below) as [number, string])[1],
    week: () => (days < 366 ? 'dd D MMM' : 'D M YY'),
    month: () => 'MMM YY',
    year: () => 'YYYY',
  };
  return inZone(start, zone).format(formats[interval]());
}

/** The same time of day so many days ago. */
export const chartStart = (now: Date, days: number, zone?: string): Date => addDays(now, -Math.min(Math.max(days, 0), 100_000), zone);
