import type { ChosenTimes, Recurrance, Repeat } from '../records/reminder';
import { nextRun, recurranceOf } from './schedule';

const chosen = (repeat: Repeat, day: number | null, time: string, zone: string): ChosenTimes => ({ repeat, day, time, zone });
const rule = (found: Partial<Recurrance>): Recurrance => ({ daily: false, weekly: null, monthly: null, time: null, ...found });

it.each<[ChosenTimes, string, Partial<Recurrance>]>([
  [chosen('daily', null, '08:00', 'Australia/Brisbane'), '2026-06-17T02:00Z', { daily: true, time: '22:0' }],
  [chosen('weekly', 1, '08:00', 'Australia/Brisbane'), '2026-06-17T02:00Z', { weekly: 0, time: '22:0' }],
  [chosen('weekly', 1, '08:00', 'UTC'), '2026-06-17T02:00Z', { weekly: 1, time: '8:0' }],
  [chosen('weekly', 5, '20:00', 'America/Bogota'), '2026-06-17T02:00Z', { weekly: 6, time: '1:0' }],
  [chosen('daily', null, '08:15', 'Asia/Kolkata'), '2026-06-17T02:00Z', { daily: true, time: '2:45' }],
  [chosen('monthly', 1, '08:00', 'Australia/Brisbane'), '2026-03-17T02:00Z', { monthly: 28, time: '22:0' }],
  [chosen('monthly', 31, '08:00', 'UTC'), '2026-06-17T02:00Z', { monthly: 1, time: '8:0' }],
])('stores %o, chosen at %s, by the clock of UTC', (times, now, stored) => {
  expect(recurranceOf(times, new Date(now))).toEqual(rule(stored));
});

const MELBOURNE = 'Australia/Melbourne'; // the clocks go on an hour on 4 October 2026, and back on 5 April 2026

it.each<[string, ChosenTimes | Recurrance, string, string[]]>([
  [
    'keeps its time of day when the clocks change',
    chosen('daily', null, '08:00', MELBOURNE),
    '2026-10-02T22:00Z',
    ['2026-10-03T21:00Z', '2026-10-04T21:00Z'],
  ],
  [
    'comes an hour later where the clocks skip it',
    chosen('daily', null, '2:30', MELBOURNE),
    '2026-10-02T16:30Z',
    ['2026-10-03T16:30Z', '2026-10-04T15:30Z'],
  ],
  [
    'comes once where the clocks repeat it',
    chosen('daily', null, '2:30', MELBOURNE),
    '2026-04-03T15:30Z',
    ['2026-04-04T15:30Z', '2026-04-05T16:30Z'],
  ],
  ['comes on its weekday', chosen('weekly', 1, '08:00', MELBOURNE), '2026-06-14T22:00Z', ['2026-06-21T22:00Z']],
  [
    'comes on the last day of a short month',
    chosen('monthly', 31, '12:00', 'UTC'),
    '2026-01-31T12:00Z',
    ['2026-02-28T12:00Z', '2026-03-31T12:00Z', '2026-04-30T12:00Z'],
  ],
  ['goes by UTC where nothing else is known', rule({ weekly: 0, time: '22:0' }), '2026-06-14T22:00Z', ['2026-06-21T22:00Z']],
  ['comes never without a day', rule({ time: '22:0' }), '2026-06-14T22:00Z', []],
])('%s', (_, times, after, runs) => {
  const reminder = 'zone' in times ? { chosen: times, recurrance: rule({}) } : { chosen: null, recurrance: times };
  let last: Date | null = new Date(after);
  for (const run of runs.length ? runs : [null]) {
    last = last && nextRun(reminder, last);
    expect(last).toEqual(run && new Date(run));
  }
});
