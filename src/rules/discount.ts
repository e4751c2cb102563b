import type { DiscountCode } from '../records/discount-code';
import { percentOf, round } from './money';

/** What a code is used for, with the id of the product or bookable. */
export type DiscountUse = { kind: 'order' } | { kind: 'line'; id: string | null } | { kind: 'booking'; id: string | null };

/** The signed-in user, as far as codes ask. */
export interface Claimant {
  uid: string | null;
  lastPurchase: Date | null;
  inGroup(id: string): boolean;
}

/** What a code takes off an amount. A fixed one stops at the amount; a percentage counts as it is stored. */
export function discountAmount(code: DiscountCode | null, amount: number): number {
  if (code?.type === 'percentage') return round(percentOf(amount, code.percentage));
  return code?.type === 'fixed' ? Math.min(code.fixedDiscount, amount) : 0;
}

function misuse(code: DiscountCode, use: DiscountUse): string | null {
  if (use.kind === 'line') {
    if (code.onlyProduct === null) return 'This code is not for individual products.';
    return code.onlyProduct === use.id ? null : 'This code is not designated for use with this product.';
  }
  if (use.kind === 'booking') {
    if (code.restrictedUse === 'purchases') return 'This code is only for purchases, not bookings.';
    return code.onlyBookable === null || code.onlyBookable === use.id ? null : 'This code is not applicable to this bookable.';
  }
  if (code.restrictedUse === 'bookings') return 'This code is only for bookings, not purchases.';
  return code.onlyProduct === null ? null : 'This code is only for indivudual products not entire orders.';
}

function refusal(code: DiscountCode, use: DiscountUse, user: Claimant, now: Date): string | null {
  if (code.firstPurchase && user.lastPurchase) return 'This code is only for first purchases. Your account shows previous purchases.';
  const misused = misuse(code, use);
  if (misused) return misused;
  if (code.onlyGroup !== null && !user.inGroup(code.onlyGroup)) return 'You are not in the correct group to use this code.';
  if (code.expiryDate !== null && code.expiryDate < now) return 'This code has expired.';
  return code.onlyUid === null || code.onlyUid === user.uid ? null : 'This code is designated for use only by another user.';
}

export type Claim = { code: DiscountCode; refusal: null } | { code: null; refusal: string };

/** What a typed text brings: a code, or the reason why not. Of several codes with one text only the first counts. */
export function claimCode(codes: readonly DiscountCode[], typed: string, use: DiscountUse, user: Claimant, now: Date): Claim {
  const code = typed ? codes.find((each) => each.code === typed) : undefined;
  const reason = code ? refusal(code, use, user, now) : 'No code found.';
  return code && !reason ? { code, refusal: null } : { code: null, refusal: `${reason} Please try again` };
}

/** Whether whoever stands at the counter may have it too. */
export const isForEverybody = ({ onlyUid, onlyGroup, firstPurchase }: DiscountCode): boolean => !onlyUid && !onlyGroup && !firstPurchase;

/** The code that applies without typing. It asks neither for the expiry date nor for earlier purchases. */
export const automaticCode = (
  codes: readonly DiscountCode[],
  kind: 'product' | 'bookable',
  id: string | null,
  user: Claimant | null,
): DiscountCode | null =>
  codes.find(
    (code) =>
      user !== null &&
      id !== null &&
      code.autoApply &&
      (kind === 'product' ? code.onlyProduct : code.onlyBookable) === id &&
      ((code.onlyUid !== null && code.onlyUid === user.uid) || (code.onlyGroup !== null && user.inGroup(code.onlyGroup))),
  ) ?? null;

/** A code as the store grants it at this moment, to who has typed it a while ago or got it by itself. Null when it has been used up since. */
export function grantedCode(
  codes: readonly DiscountCode[],
  code: DiscountCode | null,
  use: DiscountUse,
  user: Claimant,
  now: Date,
): DiscountCode | null {
  const typed = code?.code ? claimCode(codes, code.code, use, user, now).code : null;
  if (typed || !code?.autoApply || use.kind === 'order') return typed;
  return automaticCode(codes, use.kind === 'line' ? 'product' : 'bookable', use.id, user);
}

/** Whether two codes take off the same. */
export const isWorthTheSame = (one: DiscountCode | null, other: DiscountCode | null): boolean =>
  (['type', 'percentage', 'fixedDiscount'] as const).every((field) => one?.[field] === other?.[field]);
