import { cents, round } from './money';
import { typedNumber } from './typed-number';

/** What can still be paid back, in cents. */
export const refundLeft = (paid: number, refunded: number): number => Math.max(cents(paid) - cents(refunded), 0);

/** A typed amount in cents, a fraction counting as a whole one and never more than what is left. Null where nothing is to be paid back. */
export function refundOf(typed: string, left: number): number | null {
  const amount = typedNumber(typed);
  return amount > 0 && left > 0 ? Math.min(Math.ceil(round(amount * 100)), left) : null;
}
