import { blankStatus } from '../records/checkout-settings';
import { nextStatus } from './workflow';

it('moves records through the statuses into the archive', () => {
  const statuses = ['new', 'packed', 'archive'].map((name) => ({ ...blankStatus(), name }));
  expect(['new', 'packed', 'archive', 'renamed'].map((name) => nextStatus(statuses, name))).toEqual([
    statuses[1],
    statuses[2],
    'archive',
    null,
  ]);
});
