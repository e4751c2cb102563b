import { blankStatus } from '../records/checkout-settings';
import { nextStatus, statusCounts } from './workflow';

it('moves records through the statuses into the archive', () => {
  const statuses = ['new', 'packed', 'archive'].map((name) => ({ ...blankStatus(), name }));
  expect(['new', 'packed', 'archive', 'renamed'].map((name) => nextStatus(statuses, name))).toEqual([
    statuses[1],
    statuses[2],
    'archive',
    null,
  ]);
  expect(statusCounts(statuses, [{ status: 'new' }, { status: 'new' }, { status: 'renamed' }])).toEqual([2, 0, 0]);
});
