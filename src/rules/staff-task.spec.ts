import { type Due, dueTime } from './staff-task';

const ZONE = 'Australia/Melbourne';

test.each<[due: Due, now: string, at: string]>([
  ['Now', '2026-12-19T10:00:00+11:00', '2026-12-19T10:05:00+11:00'],
  ['Now', '2026-12-19T10:04:59+11:00', '2026-12-19T10:05:59+11:00'],
  ['Tomorrow', '2026-12-31T23:58:10+11:00', '2027-01-02T00:00:10+11:00'],
  ['ThreeDays', '2026-10-02T09:02:00+10:00', '2026-10-05T09:05:00+11:00'], // the same time of day in summer time
  ['Next Week', '2026-12-20T10:00:00+11:00', '2026-12-27T08:00:59.999+11:00'], // from a Sunday
  ['Next Week', '2026-12-19T23:54:00+11:00', '2026-12-20T08:00:59.999+11:00'],
  ['Next Week', '2026-12-19T23:57:00+11:00', '2026-12-27T08:00:59.999+11:00'],
  ['Next Week', '2026-10-03T12:00:00+10:00', '2026-10-04T08:00:59.999+11:00'], // the clocks change in that night
])('%s at %s is %s', (due, now, at) => {
  expect(dueTime(due, new Date(now), ZONE)).toEqual(new Date(at));
});
