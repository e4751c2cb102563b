import { cents, exact, percentOf, round, sum } from './money';

describe('money', () => {
  it.each([
    [1.005, 1.01],
    [2.675, 2.68],
    [0.1 + 0.2, 0.3],
    [0.125, 0.13],
    [-0.125, -0.12],
    [-1.005, -1],
    [10.005, 10.01],
    [4e-8, 0],
    [1e21, 1e21],
    [19.99, 19.99],
  ])('rounds %d to %d', (value, rounded) => expect(round(value)).toBe(rounded));

  it('rounds to any number of places', () => expect([round(2.5, 0), round(-2.5, 0), round(1.23456, 4)]).toEqual([3, -2, 1.2346]));

  it.each([
    [4.35, 435],
    [19.99, 1999],
    [1.1, 110],
    [10.005, 1001],
    [0, 0],
  ])('sends %d as %d cents', (amount, whole) => expect(cents(amount)).toBe(whole));

  it('counts without the dust of binary arithmetic', () => {
    expect(sum([0.1, 0.1, 0.1])).toBe(0.3);
    expect(sum([5, null, undefined])).toBe(5);
    expect(sum([5, 'a lot', { toString: 1 }, '2.5'] as never)).toBe(7.5);
    expect(exact(19.99 * 3)).toBe(59.97);
    expect(percentOf(33.5, 10)).toBe(3.35);
    expect(round(percentOf(0.7, 15))).toBe(0.11);
  });
});
