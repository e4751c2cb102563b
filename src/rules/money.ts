import { storedNumber } from './typed-number';

/** The same number with its decimal point moved, through its text: multiplying 4.35 by 100 gives 434.99999999999994. */
function shift(value: number, places: number): number {
  const [digits, exponent] = String(value).split('e');
  return Number(`${digits}e${Number(exponent ?? 0) + places}`);
}

/** Rounds to decimal places as on paper: halves go up, so 1.005 becomes 1.01 and -0.125 becomes -0.12. */
export const round = (value: number, places = 2): number => shift(Math.round(shift(value, places)), -places);

/** Drops the dust of binary arithmetic and nothing else: 0.1 + 0.2 is 0.3, and a cart of exactly 50 reaches a hurdle of 50. */
export const exact = (value: number): number => round(value, 9);

/** Adds up amounts of stored records; one that is missing, or is none, counts as nothing. */
export const sum = (amounts: Iterable<number | null | undefined>): number => {
  let total = 0;
  for (const amount of amounts) total += storedNumber(amount);
  return exact(total);
};

/** So many per cent of an amount, not rounded. Tax is counted this way too: its rate is a share of the price that includes it. */
export const percentOf = (amount: number, percent: number): number => exact((amount * percent) / 100);

/** Card payments and refunds are sent in whole cents. */
export const cents = (amount: number): number => shift(round(amount), 2);
