import type { Stored } from '../records/stored';

/** In the order of the staff. A query by position would leave out the records that never got one; here they stand last. */
export function byIndex<T extends Stored>(records: readonly T[]): T[] {
  const position = ({ index }: Stored & { index?: number | null }) => index ?? 99;
  return [...records].sort((one, other) => position(one) - position(other));
}
