import { FITTING, typedMoney, typedNumber } from './typed-number';

test.each([
  ['12.50', 12.5],
  ['12,50', 12.5],
  [',5', 0.5],
  ['0,125', 0.125],
  ['1,250', 1250],
  ['1,250.5', 1250.5],
  ['1.250,50', 1250.5],
  ['1 250,5', 1250.5],
  ['-3', -3],
  ['12.', 12],
  ['€7,50', 7.5],
  ["CHF 1'250.50", 1250.5],
  ['A$7.50', 7.5],
  ['$7.50 aud', 7.5],
  ['SFr. 7.50', 7.5],
  ['Fr 7.50', 7.5],
  ['chf .50', 0.5],
  ['ABC', NaN],
  ['€', NaN],
  ['', NaN],
  ['-', NaN],
  ['1e3', NaN],
  ['12,50,1', NaN],
])('"%s" is %d', (typed, number) => expect(typedNumber(typed)).toBe(number));

test.each([
  ['1.250', 1250],
  ['1.250.000', 1250000],
  ['12.50', 12.5],
  ['0.125', 0.125],
])('a price of "%s" is %d', (typed, number) => expect(typedNumber(typed, true)).toBe(number));

test.each<[keyof typeof FITTING, number[], number[]]>([
  ['price', [0, 10, 0.29, 1234567.89], [-1, 12.345]],
  ['percent', [0, 100], [-5, 101]],
  ['claim', [1, 10], [0, -2]],
  ['duration', [0, 0.5, 1440], [-5, 9999999999]],
])('a %s may be one of %j, and none of %j', (kind, fitting, others) => {
  expect([...fitting, ...others].filter(FITTING[kind])).toEqual(fitting);
});

test.each([
  ['$5', 5],
  [' $ 1,250.50 ', 1250.5],
  ['4,50 €', 4.5],
  ['14.75', 14.75],
  ['0', null],
  ['$-3', null],
  ['abc', null],
  ['$$5', null],
  ['', null],
])('"%s" is the amount %d', (typed, amount) => expect(typedMoney(typed)).toBe(amount));
