import { placedOn, segmentsOf } from './week-grid';
import { show } from './time';

const MELBOURNE = 'Australia/Melbourne';
const at = (iso: string) => new Date(iso);

it('leaves out the hour that the clocks skip', () => {
  const rows = segmentsOf(at('2026-10-04T00:00:00+10:00'), 1, 3, 2, MELBOURNE);
  expect(rows.map((time) => time && show(time, 'timeOfDay', MELBOURNE))).toEqual(['01:00', '01:30', null, null, '03:00', '03:30']);
});

it('places blocks by the wall clock, cuts them at the end of the day, and puts overlapping ones side by side', () => {
  const day = at('2026-10-04T00:00:00+10:00'); // an hour short
  const block = (start: string, end: string) => ({ start: at(start), end: at(end) });
  const blocks = [
    block('2026-10-03T20:00:00+10:00', '2026-10-04T12:00:00+11:00'),
    block('2026-10-04T11:00:00+11:00', '2026-10-04T14:00:00+11:00'),
    block('2026-10-04T14:00:00+11:00', '2026-10-05T09:00:00+11:00'),
    block('2026-10-04T05:00:00+11:00', '2026-10-04T06:00:00+11:00'),
  ];
  const placed = placedOn(day, blocks, 8, 17, MELBOURNE).map(({ top, height, left, width }) => [top, height, left, width]);
  expect(placed).toEqual([
    [0, 0.4, 0, 0.5],
    [0.3, 0.3, 0.5, 0.5],
    [0.6, 0.4, 0, 1],
  ]);
});
