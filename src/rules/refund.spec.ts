import { refundLeft, refundOf } from './refund';

describe('a refund', () => {
  it.each([
    ['20', 435],
    ['2.345', 235],
    ['1.10', 110],
    ['0.07', 7],
    ['0', null],
    ['-1', null],
    ['', null],
    ['abc', null],
    ['$2', 200],
    ['1,50', 150],
  ])('typed as "%s" comes to %s cents', (typed, refund) => expect(refundOf(typed, refundLeft(4.35, 0))).toBe(refund));

  it('never exceeds what is left', () => {
    expect(refundLeft(50, 19.99)).toBe(3001);
    expect(refundLeft(50, 50)).toBe(0);
  });
});
