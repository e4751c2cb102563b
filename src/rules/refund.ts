import { cents, round } from './money';
import { typedMoney } from './typed-number';

/** What can still be paid back, in cents. */
export const refundLeft = (paid: number, refunded: number): number => Math.max(cents(paid) - cents(refunded), 0);

/** A typed amount in cents, a fraction counting as a whole one and never more than what is left. Null for what is no amount. */
export function refundOf(typed: string, left: number): number | null {
  const amount = typedMoney(typed);
  return amount && Math.min(Math.ceil(round(amount * 100)), left);
}
