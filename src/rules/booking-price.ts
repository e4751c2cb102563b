import type { Bookable, BookableItem } from '../records/bookable';
import type { DiscountCode } from '../records/discount-code';
import type { RewardCounts, RewardProgram, RewardProgramAssetConfig } from '../records/reward-program';
import { discountAmount } from './discount';
import { exact, percentOf, sum } from './money';
import { affords, rulesFor } from './rewards';
import { storedNumber } from './typed-number';

/** One item of a booking: its price is base times attendees, less what is off. */
export interface BookingLine {
  item: BookableItem;
  /** For one attendee. */
  base: number;
  /** What a code or a claim takes off. */
  off: number;
}

/** What lowers the price: a code, or stamps that pay for a share of it. Never both. */
export type Reduction = { code: DiscountCode } | { percentage: number } | null;

function offOf(amount: number, reduction: Reduction): number {
  if (!reduction) return 0;
  const off = 'code' in reduction ? discountAmount(reduction.code, amount) : percentOf(amount, reduction.percentage);
  return Math.min(off, amount);
}

/** Part of a person is none. */
const whole = (attendees: number) => Math.max(Math.trunc(storedNumber(attendees)), 0);

/** The lines of a form, counted anew with every change of attendees, code or claim. */
export const priceLines = (items: readonly BookableItem[], attendees: number, reduction: Reduction): BookingLine[] =>
  items.map((item) => {
    const base = storedNumber(item.price);
    return { item, base, off: offOf(exact(base * whole(attendees)), reduction) };
  });

export const linePrice = ({ base, off }: BookingLine, attendees: number): number => exact(base * whole(attendees) - off);
export const linesTotal = (lines: readonly BookingLine[], attendees: number): number =>
  sum(lines.map((line) => linePrice(line, attendees)));
export const linesOff = (lines: readonly BookingLine[]): number => sum(lines.map(({ off }) => off));

/** What stamps can take off a booking. */
export interface BookingClaim {
  program: string;
  percentage: number;
  /** Stamps, for all items together. */
  cost: number;
}

/** What somebody holds, and what the programmes offer him for a bookable. */
export interface Stamps {
  /** Rules by which he could pay for one of these items; each carries its programme's id. */
  offers(bookable: string, items: readonly string[]): RewardProgramAssetConfig[];
  claimable(program: string, units: number): boolean;
  program(id: string): Pick<RewardProgram, 'requiredStamps' | 'discountOnClaim'> | null;
}

/** A rule for one item counts only where that item is booked alone. */
export function stampsOf(programs: readonly RewardProgram[], held: RewardCounts): Stamps {
  const program = (id: string) => programs.find((one) => one.id === id) ?? null;
  const claimable = (id: string, units: number) => {
    const found = program(id);
    return found !== null && affords(found, held[id] ?? 0, units);
  };
  const offers: Stamps['offers'] = (bookable, [item, ...others]) =>
    rulesFor(programs, 'claimer', 'bookable', bookable, others.length ? null : item).filter(({ rewardProgramId, claimCost }) =>
      claimable(rewardProgramId as string, claimCost),
    );
  return { offers, claimable, program };
}

/**
 * The claim that the customer could make. The programmes' own rules come first, then the bookable's older fields; of several the last one
 * counts, and the terms of a rule go before those of the bookable. Each of several items costs the stamps of one.
 */
export function claimFor(bookable: Bookable, items: readonly BookableItem[], stamps: Stamps): BookingClaim | null {
  if (!bookable.id || !items.length) return null;
  const all = items.every(({ rewardClaimable }) => rewardClaimable);
  const costOf = (id: string, each: number) => (each || (stamps.program(id)?.requiredStamps ?? 0)) * items.length;
  let percentage = storedNumber(bookable.rewardPercentageDiscount);
  let each = storedNumber(bookable.rewardCost);
  let program: string | null = null;
  const offers = stamps.offers(
    bookable.id,
    items.map(({ id }) => id),
  );
  for (const { rewardProgramId: id, claimCost, claimDiscount } of offers) {
    if (!id || (items.length > 1 && !(all && stamps.claimable(id, costOf(id, claimCost))))) continue;
    [program, percentage, each] = [id, storedNumber(claimDiscount), claimCost];
  }
  for (const id of bookable.rewardPrograms) {
    if (bookable.rewardClaimable && all && stamps.claimable(id, costOf(id, each))) program = id;
  }
  const terms = program === null ? null : stamps.program(program);
  if (program === null || !terms) return null;
  return { program, percentage: percentage || terms.discountOnClaim, cost: costOf(program, each) };
}
