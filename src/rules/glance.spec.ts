import { glance } from './glance';

test.each<[what: string, entries: string[][], lines: string[], more: number]>([
  ['few lines whole', [['mat', '-blue'], ['shake']], ['mat', '-blue', 'shake'], 0],
  ['many entries up to the last line', [['a'], ['b'], ['c'], ['d'], ['e'], ['f']], ['a', 'b', 'c', 'd'], 2],
  ['an entry of many lines in part', [['a'], ['b', '1', '2', '3', '4'], ['c']], ['a', 'b', '1', '2', '…'], 1],
  ['a text without end by its beginning', [['x'.repeat(1e6)]], [`${'x'.repeat(100)}…`], 0],
])('a glance shows %s', (_, entries, lines, more) => {
  expect(glance(entries, (entry) => entry, 4)).toEqual({ lines, more });
});
