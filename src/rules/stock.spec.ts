import { blankTracker, type InventoryTracker } from '../records/inventory';
import { PRODUCT } from '../records/product';
import { PRODUCT_OPTION } from '../records/product-option';
import { newLine } from './cart';
import { orderedCopy } from './price';
import { checkedCart, isSoldOut, sortedLevels, stockState, stockTag, withEntry } from './stock';

const tracker = (number: number, more: Partial<InventoryTracker> = {}): InventoryTracker => ({
  ...blankTracker('t', 'north'),
  number,
  ...more,
});
const ofOptions = (number: number, options: string[], more: Partial<InventoryTracker> = {}) =>
  tracker(number, { type: 'option', options, ...more });
const level = (lowerLimit: number | null, upperLimit: number, title: string | null) => ({
  title,
  description: null,
  lowerLimit,
  upperLimit,
});

describe('stock', () => {
  it.each<[string, InventoryTracker[], string[], number, boolean, number | null]>([
    ['no trackers', [], [], 9, false, null],
    ['trackers of other locations only', [tracker(0, { location: 'south' })], [], 1, false, null],
    ['just enough', [tracker(2)], [], 2, false, 2],
    ['one too many', [tracker(2)], [], 3, true, 2],
    ['a product sold beyond its stock', [tracker(0, { allowNegative: true })], [], 1, true, 0],
    ['a second tracker of the product', [tracker(5), tracker(0)], [], 1, false, 5],
    ['the exact combination, in any order', [ofOptions(0, ['b', 'a'])], ['a', 'b'], 1, true, 0],
    ['more than the combination', [ofOptions(0, ['b', 'a'])], ['a', 'b', 'c'], 1, false, null],
    ['no options chosen', [ofOptions(0, [])], [], 1, true, 0],
    ['a combination sold beyond its stock', [ofOptions(0, ['a'], { allowNegative: true })], ['a'], 1, false, 0],
    ['product and combination', [ofOptions(7, ['a']), tracker(1)], ['a'], 2, true, 7],
  ])('with %s', (_name, trackers, choice, quantity, disable, relevant) => {
    const state = stockState(trackers, 'north', choice, quantity);
    expect([state.disable, state.relevantTracker?.number ?? null]).toEqual([disable, relevant]);
  });

  it.each([
    [4, false, 'Low'],
    [5, false, 'Plenty'],
    [3, true, 'Low'],
    [101, false, 'Available'],
    [101, true, 'Not Available'],
    [200, false, 'Available'],
  ])('names a count of %d', (number, disable, tag) => {
    const inventoryLevels = sortedLevels([level(3, 100, 'Plenty'), level(null, 4, 'Low'), level(200, 200, null)]);
    expect(stockTag({ disable, relevantTracker: tracker(number, { inventoryLevels }) })).toBe(tag);
  });

  it.each([
    ['the option alone', [ofOptions(0, ['a'])], [], true],
    ['a count above 0', [ofOptions(1, ['a'])], [], false],
    ['the rest of the combination chosen', [ofOptions(0, ['a', 'b']), ofOptions(9, ['a'])], ['b', 'c'], true],
    ['the rest of the combination not chosen', [ofOptions(0, ['a', 'b'])], ['c'], false],
    ['another option', [ofOptions(0, ['b'])], ['b'], false],
  ])('tells of an option with %s whether it has run out', (_name, trackers, choice, gone) => {
    expect(isSoldOut(trackers, 'north', choice, 'a')).toBe(gone);
  });

  it('changes by entries, on the named trackers only', () => {
    const trackers = [tracker(2), tracker(2, { id: 'other' })];
    expect(withEntry(trackers, { number: -5, trackerIds: ['t'] }).map(({ number }) => number)).toEqual([-3, 2]);
  });

  it('is shared by the lines of a cart, in their order', () => {
    const shirt = { ...PRODUCT.blank(), id: 'shirt', inventoryTrackers: [tracker(3), ofOptions(1, ['red'])] };
    const red = { ...PRODUCT_OPTION.blank(), id: 'red', active: true };
    const stale = { ...shirt, inventoryTrackers: [tracker(99)] };
    const cart = [
      newLine(orderedCopy(stale, []), 2),
      newLine(orderedCopy(stale, []), 2),
      newLine(orderedCopy(stale, [red]), 1),
      newLine(orderedCopy({ ...stale, id: 'deleted' }, []), 1),
    ];
    expect(checkedCart(cart, 'north', [shirt]).map(({ valid, verified }) => valid && verified)).toEqual([true, false, true, false]);
    expect(shirt.inventoryTrackers[0].number).toBe(3);
    const away = { ...shirt, currentlyUnavailable: ['north'] };
    expect(['north', 'south'].map((place) => checkedCart([cart[0]], place, [away])[0].valid)).toEqual([false, true]);
  });
});
