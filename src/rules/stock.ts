import type { InventoryLevel, InventoryLog, InventoryTracker } from '../records/inventory';
import type { CartItem, CheckedLine } from '../records/order';
import type { Product } from '../records/product';
import { exact } from './money';

export interface StockState {
  /** There is not enough to buy. */
  disable: boolean;
  /** The tracker whose count describes the choice. */
  relevantTracker: InventoryTracker | null;
}

const together = (ids: readonly string[]): string => [...ids].sort().join();

/** The location's first tracker of the whole product, then those of exactly this combination of options. */
function applying(trackers: readonly InventoryTracker[], location: string | null, choice: readonly string[]): InventoryTracker[] {
  const here = trackers.filter((tracker) => tracker.location === location);
  const whole = here.filter((tracker) => tracker.type === 'product').slice(0, 1);
  return [...whole, ...here.filter((tracker) => tracker.type === 'option' && together(tracker.options) === together(choice))];
}

/** Only combinations of options can be sold beyond their stock; for a whole product the switch has no effect. */
const isShort = (tracker: InventoryTracker, quantity: number): boolean =>
  tracker.number < quantity && !(tracker.type === 'option' && tracker.allowNegative);

export function stockState(
  trackers: readonly InventoryTracker[],
  location: string | null,
  choice: readonly string[],
  quantity: number,
): StockState {
  const relevant = applying(trackers, location, choice);
  return { disable: relevant.some((tracker) => isShort(tracker, quantity)), relevantTracker: relevant.at(-1) ?? null };
}

/** Whether an option, added to those already chosen, would make up a combination that has run out. */
export const isSoldOut = (
  trackers: readonly InventoryTracker[],
  location: string | null,
  choice: readonly string[],
  option: string,
): boolean =>
  trackers.some(
    (tracker) =>
      tracker.type === 'option' &&
      tracker.location === location &&
      !tracker.allowNegative &&
      tracker.number <= 0 &&
      (!tracker.options.length || tracker.options.includes(option)) &&
      tracker.options.every((id) => id === option || choice.includes(id)),
  );

const levelOf = (tracker: InventoryTracker | null): InventoryLevel | null =>
  tracker?.inventoryLevels?.find((level) => (level.lowerLimit ?? 0) <= tracker.number && tracker.number <= (level.upperLimit ?? 0)) ?? null;

export const stockTag = (state: StockState): string =>
  levelOf(state.relevantTracker)?.title || (state.disable ? 'Not Available' : 'Available');

export const sortedLevels = (levels: readonly InventoryLevel[]): InventoryLevel[] =>
  [...levels].sort((one, other) => (one.lowerLimit ?? 0) - (other.lowerLimit ?? 0));

/** The trackers of a product after a stock entry. */
export const withEntry = (trackers: readonly InventoryTracker[], entry: Pick<InventoryLog, 'number' | 'trackerIds'>): InventoryTracker[] =>
  trackers.map((tracker) =>
    entry.trackerIds.includes(tracker.id) ? { ...tracker, number: exact(tracker.number + (entry.number || 0)) } : tracker,
  );

/**
 * Which lines of a cart can be supplied from the products as they are stored now. Lines are served in their order: what an earlier one takes
 * is gone for the later ones. A product that no longer exists cannot be supplied, nor one that staff have marked as unavailable there.
 */
export function checkedCart(cart: readonly CartItem[], location: string | null, products: readonly Product[]): CheckedLine[] {
  const offered = products.filter((product) => location === null || !product.currentlyUnavailable?.includes(location));
  const left = new Map(offered.map((product) => [product.id, structuredClone(product.inventoryTrackers ?? [])]));
  return cart.map((line) => {
    const trackers = left.get(line.product.id);
    const choice = line.product.options.flatMap((option) => option.id ?? []);
    const available = trackers !== undefined && !stockState(trackers, location, choice, line.quantity).disable;
    if (available) for (const tracker of applying(trackers, location, choice)) tracker.number -= line.quantity;
    return { ...line, valid: available, verified: available };
  });
}
