import { cardBrand, cardProblems } from './card';

const now = new Date('2027-03-31T23:59:00-10:00');
const typed = (number: string, expiry = '04 / 28', cvc = '123') => {
  const [month, year = ''] = expiry.split('/');
  return { number, month, year, cvc };
};

it.each([
  ['a good card', typed('4242 4242 4242 4242'), []],
  ['in its last month', typed('4242424242424242', '03/2027'), []],
  ['a brand of 15 digits and a longer code', typed('378282246310005', '04/28', '1234'), []],
  ['nothing typed', typed('', '', ''), ['number is incomplete', 'expiration date is incomplete', 'security code is incomplete']],
  ['a slip in the number', typed('4242424242424241'), ['number is invalid']],
  ['last month', typed('4242424242424242', '02/27'), ['expiration date is in the past']],
  ['no such month', typed('4242424242424242', '13/28'), ['expiration date is invalid']],
  ['half a year', typed('4242424242424242', '04/2'), ['expiration date is incomplete']],
  ['a code too short for its brand', typed('378282246310005', '04/28', '123'), ['security code is incomplete']],
])('checks a typed card: %s', (_, card, problems) => {
  expect(cardProblems(card, now).map(({ message }) => message)).toEqual(problems.map((text) => `Your card's ${text}.`));
});

it('knows the brands by their first digits', () => {
  expect(['4242', '5555', '2223', '3782', '6011'].map(cardBrand)).toEqual([
    'Visa',
    'Mastercard',
    'Mastercard',
    'American Express',
    'Unknown',
  ]);
});
