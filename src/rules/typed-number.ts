/**
 * A number as people type it, with a point or a comma before the decimals: 12.50, 12,50, 1,250 and 1.250,50. Number fields of browsers skip
 * a comma, which makes 1250 of 12,50. The Swiss write 1'250.50. $5, 5 €, CHF 5 and Fr. 5 are 5. NaN for anything else. No price has
 * tenths of a cent: there 1.250 is 1250 too.
 */
export function typedNumber(typed: string, isPrice = false): number {
  const text = typed.replace(/[\s'’]/g, '').replace(/^([a-z]{0,3}\p{Sc}|s?fr\.?|[a-z]{3})|(\p{Sc}|s?fr\.?|[a-z]{3})$/giu, '');
  const pointsGroup = /^-?\d{1,3}(\.\d{3})+,\d*$/.test(text) || (isPrice && /^-?[1-9]\d{0,2}(\.\d{3})+$/.test(text));
  const commasGroup = /^-?[1-9]\d{0,2}(,\d{3})+(\.\d*)?$/.test(text);
  const plain = (pointsGroup ? text.replaceAll('.', '') : commasGroup ? text.replaceAll(',', '') : text).replace(',', '.');
  return /^-?(\d+\.?\d*|\.\d+)$/.test(plain) ? Number(plain) : NaN;
}

/** What the numbers of a record may be. */
export const FITTING = {
  any: () => true,
  /** Whole cents, and never less than nothing. */
  price: (number: number) => number >= 0 && FITTING.surcharge(number),
  /** Of an option, which may also make a product cheaper. */
  surcharge: (number: number): boolean => Number(number.toFixed(2)) === number,
  percent: (number: number) => number >= 0 && number <= 100,
  /** In stamps: what is claimed is never free. */
  claim: (number: number) => number >= 1,
  /** In minutes or seconds: far longer ones end after the last year that can be stored. */
  duration: (number: number) => number >= 0 && number < 1e9,
} as const;

/** An amount of money as people type it. Null for what is no amount above 0. */
export function typedMoney(typed: string): number | null {
  const amount = typedNumber(typed);
  return amount > 0 ? amount : null;
}

/** A number of a stored record. Older forms have written some as text; what is none counts as 0. */
export const storedNumber = (value: unknown): number => {
  const number = typeof value === 'string' ? Number(value) : value;
  return typeof number === 'number' && Number.isFinite(number) ? number : 0;
};
