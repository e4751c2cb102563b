import { scale } from './chart';

it.each<[number, number[]]>([
  [0, [0, 1]],
  [3, [0, 1, 2, 3]],
  [7, [0, 2, 4, 6, 8]],
  [67, [0, 20, 40, 60, 80]],
  [100, [0, 20, 40, 60, 80, 100]],
  [1234, [0, 500, 1000, 1500]],
])('a chart up to %d has lines at %j', (most, lines) => expect(scale(most)).toEqual(lines));
