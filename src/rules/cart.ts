import type { DiscountCode } from '../records/discount-code';
import type { CartItem, CartProduct } from '../records/order';
import { discountAmount } from './discount';
import { exact, percentOf, sum } from './money';

/** What the lines cost before shipping and the order's own discount. */
export const cartSum = (cart: readonly CartItem[]): number => sum(cart.map((line) => line.price));

const fullPrice = (line: CartItem): number => exact(line.product.price * line.quantity);

/** Every price of a line is made here. A discount may be larger than the price, which then is 0. */
const discounted = (line: CartItem, discount: number): CartItem => ({
  ...line,
  discount: exact(discount),
  price: exact(Math.max(fullPrice(line) - discount, 0)),
});

/** A new line. The product comes with all its options, of which the chosen ones stay. */
export const newLine = (product: CartProduct, quantity: number): CartItem =>
  discounted(
    {
      id: null,
      product: structuredClone({ ...product, options: product.options.filter((option) => option.active) }),
      quantity,
      price: 0,
      rewardEligible: null,
      rewardActive: null,
      discountActive: null,
      discount: 0,
      tax: 0,
      done: false,
    },
    0,
  );

const options = (line: CartItem): string =>
  line.product.options
    .map((option) => option.id)
    .sort()
    .join();

/** The same product with the same options: such lines are merged. */
export const isSameLine = (one: CartItem, other: CartItem): boolean =>
  one.product.id === other.product.id && options(one) === options(other);

/** A line may have a code and a claim, which both take something off its full price. */
const codeAmount = (line: CartItem): number => discountAmount(line.discountActive, fullPrice(line));
const claimAmount = (line: CartItem): number => (line.rewardActive === null ? 0 : line.discount - codeAmount(line));

/** Puts a code on a line, or takes it off with null. */
export function withCode(line: CartItem, code: DiscountCode | null): CartItem {
  const coded = { ...line, discountActive: code };
  return discounted(coded, codeAmount(coded) + claimAmount(line));
}

/** Claims a reward, which makes every unit cheaper, or takes the claim back with null. */
export const withClaim = (line: CartItem, program: string | null, percentage: number): CartItem =>
  discounted({ ...line, rewardActive: program }, codeAmount(line) + (program === null ? 0 : percentOf(fullPrice(line), percentage)));

/** A code is worked out anew for the new price; a claim takes the same off each unit. */
export function withQuantity(line: CartItem, quantity: number): CartItem {
  const changed = { ...line, quantity };
  return discounted(changed, codeAmount(changed) + (claimAmount(line) / line.quantity) * quantity);
}

/** The reward programmes, as far as a cart asks. */
export interface Rewards {
  /** What the programmes themselves offer for a product, if the user can afford one unit. */
  offers(productId: string): { rewardProgramId: string; claimCost: number; claimDiscount: number }[];
  /** Whether the user holds so many units; for 0 the programme's own requirement counts. */
  claimable(program: string, units: number): boolean;
  /** What a claim costs that names no number itself. */
  required(program: string): number;
}

/**
 * Marks the lines that the user could claim with the units that his other claims leave him, and takes back claims that he can no longer afford.
 * A programme named by products serves one line only.
 */
export function withRewards(cart: readonly CartItem[], rewards: Rewards): CartItem[] {
  const claimed = new Map<string, number>();
  const affords = (program: string, units: number) => rewards.claimable(program, units + (claimed.get(program) ?? 0));
  const lines = cart.map((line) => {
    const program = line.rewardActive;
    const units = (line.product.rewardCost ?? 0) * line.quantity;
    const keeps = !program || affords(program, units);
    if (program && keeps) claimed.set(program, (claimed.get(program) ?? 0) + units);
    const kept = keeps ? line : withClaim(line, null, 0);
    return { ...kept, product: { ...line.product }, rewardEligible: kept.rewardActive };
  });
  for (const line of lines) {
    const { product, quantity } = line;
    if (line.rewardActive) continue;
    for (const { rewardProgramId: program, claimCost, claimDiscount } of rewards.offers(product.id ?? '')) {
      const cost = claimCost || rewards.required(program);
      if (!affords(program, cost * quantity)) continue;
      line.rewardEligible = program;
      product.rewardCost = cost;
      product.rewardPercentageDiscount = claimDiscount;
    }
    for (const program of product.rewardPrograms) {
      const taken = lines.some((other) => other.rewardEligible === program);
      const cost = product.rewardCost || rewards.required(program);
      if (taken || !product.rewardClaimable || !affords(program, cost * quantity)) continue;
      line.rewardEligible = program;
      product.rewardCost = cost;
    }
  }
  return lines;
}
