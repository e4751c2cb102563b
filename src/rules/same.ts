/** Whether two stored values hold the same, in whatever order their fields stand. */
export function same(one: unknown, other: unknown): boolean {
  if (one instanceof Date || other instanceof Date) return one instanceof Date && other instanceof Date && +one === +other;
  if (typeof one !== 'object' || typeof other !== 'object' || !one || !other) return Object.is(one, other);
  const fields = Object.keys(one);
  return (
    Array.isArray(one) === Array.isArray(other) &&
    fields.length === Object.keys(other).length &&
    fields.every((field) => Object.hasOwn(other, field) && same(Reflect.get(one, field), Reflect.get(other, field)))
  );
}

/** The fields of a record that differ from another. */
export const changesOf = <T extends object>(record: T, before: T): Partial<T> =>
  Object.fromEntries(Object.entries(record).filter(([field, value]) => !same(value, Reflect.get(before, field)))) as Partial<T>;

/** A list of fixed places as others have stored it by now, with the entries that were changed here. */
export const mergedList = <T>(mine: readonly T[], before: readonly T[], now: readonly T[]): T[] =>
  mine.map((entry, place) => (place in now && same(entry, before[place]) ? now[place] : entry));

/** Steps of a workflow have no id: their names tell them apart, and links their addresses. */
const keyOf = (entry: { id?: unknown; name?: unknown; route?: unknown } | null): unknown => entry?.id ?? entry?.name ?? entry?.route;

const isKeyed = (list: unknown): list is object[] =>
  Array.isArray(list) && list.every((entry) => typeof keyOf(entry) === 'string') && new Set(list.map(keyOf)).size === list.length;

/**
 * A list whose entries have ids, names or addresses, as two people have changed it: what one has left alone is as the other has it. Null for any other
 * list.
 */
export function mergedEntries(mine: unknown, before: unknown, now: unknown): object[] | null {
  if (!isKeyed(mine) || !isKeyed(before) || !isKeyed(now)) return null;
  const [my, was, is] = [mine, before, now].map((list) => list.map(keyOf));
  const [leading, other] = same(my, was) ? [is, my] : [my, is];
  const keys = [...leading];
  other.forEach((key, place) => !keys.includes(key) && keys.splice(keys.indexOf(other[place - 1]) + 1, 0, key));
  return keys.flatMap((key) => {
    const [my, was, is] = [mine, before, now].map((list) => list.find((entry) => keyOf(entry) === key));
    return (same(my, was) ? is : my) ?? [];
  });
}

/** Where an entry without an id stands in a list: of equal ones that at its old place counts. -1 when it is not there. */
export const placeOf = <T>(entry: T, list: readonly T[], place: number): number =>
  same(list[place], entry) ? place : list.findIndex((each) => same(each, entry));

/** The same after others have changed the list. An entry that changed while all others stayed as they were is still the same one. */
export function followedPlace<T>(place: number, before: readonly T[], now: readonly T[]): number {
  const found = placeOf(before[place], now, place);
  const onlyOne = now.length === before.length && now.every((entry, index) => index === place || same(entry, before[index]));
  return found < 0 && onlyOne ? place : found;
}
