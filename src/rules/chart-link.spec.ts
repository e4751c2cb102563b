import { chartIntervals, chartStart, countIn, intervalLabel, type ChartInterval } from './chart-buckets';
import { chartLink, chartLinkTexts, type ChartSettings, chartTexts } from './chart-link';

const settings: ChartSettings = {
  heading: null,
  subheading: null,
  message: null,
  goal: 0,
  chip: false,
  datasets: [{ kind: 'form', id: 'a' }],
  type: 'line',
  timeframe: 90,
  interval: 'week',
};

it('writes a chart into a link, and a text comes back as it was written', () => {
  expect(chartLink(settings)).toBe('/chart?dataset=form:a&type=line&timeframe=90&interval=week');
  const texts = { heading: 'Rock & roll? 5+5 #1: 100%', message: 'One' };
  const link = chartLink({ ...settings, ...texts, goal: 3, chip: true, datasets: [...settings.datasets, { kind: 'note', id: 'b' }] });
  expect(link).toMatch(/&message=One&goal=3&chip=true&dataset=form:a&dataset=note:b&type=line/);
  expect(chartLinkTexts(link, 2)).toEqual({ heading: texts.heading, message: 'On...' });
});

it('describes a chart by its first data set', () => {
  const squats = { kind: 'form', name: 'Squats' } as const;
  expect(chartTexts(squats, settings)).toEqual({
    heading: 'Squats Form',
    message: 'Chart with submissions per week over the last 90 days. ',
  });
  const chips = chartTexts(squats, { ...settings, chip: true, interval: 'day', goal: 3 });
  expect(chips.message).toBe('Chips  with submissions per day over the last 90 days.  Goal of 3 per day.');
});

const zone = 'Australia/Melbourne';

it.each<[now: string, interval: ChartInterval, days: number, number: number, first: string, last: string]>([
  ['2025-01-05T03:00Z', 'day', 7, 8, 'Su', 'Su'],
  ['2025-01-05T03:00Z', 'day', 30, 31, '6th', '5th'],
  ['2025-05-02T03:00Z', 'day', 60, 61, '3rd Mar', '2nd May'], // the clocks change in April
  ['2025-01-05T03:00Z', 'day', 400, 401, '2 12 23', '5 1 25'],
  ['2025-01-08T03:00Z', 'week', 90, 14, 'Su 6 Oct', 'Su 5 Jan'],
  ['2025-01-11T03:00Z', 'week', 90, 13, 'Su 13 Oct', 'Su 5 Jan'], // a Saturday
  ['2025-06-15T03:00Z', 'month', 365, 13, 'Jun 24', 'Jun 25'],
  ['2025-06-15T03:00Z', 'year', 0, 1, '2025', '2025'],
  ['2025-06-15T03:00Z', 'day', 1e12, 1000, '20 9 22', '15 6 25'],
])('at %s a chart by %s over %d days has %d intervals, from %s to %s', (at, interval, days, number, first, last) => {
  const now = new Date(at);
  const starts = chartIntervals(interval, chartStart(now, days, zone), now, zone);
  const labels = starts.map((start) => intervalLabel(start, interval, days, zone));
  expect([labels.length, labels[0], labels.at(-1)]).toEqual([number, first, last]);
});

it('counts a record where its interval begins, also in a week with two years in it', () => {
  const now = new Date('2025-01-08T03:00Z');
  const starts = chartIntervals('week', chartStart(now, 14, zone), now, zone);
  const times = ['2024-12-31T20:00Z', '2024-12-30T20:00Z', '2025-01-04T13:00Z', '2025-01-04T12:59Z', '2020-01-01T00:00Z'];
  expect(countIn(starts, 'week', times.map((time) => new Date(time)), zone)).toEqual([0, 3, 1]); // prettier-ignore
});
