import type { ProductCollection } from '../records/product-collection';
import { minutesOf, wallClock } from './time';

/** Whether a collection's daily window is open. Both ends lie outside, and a window over midnight is never open. */
export function isOpenNow({ timeRestrict, startTime, endTime }: ProductCollection, now: Date, zone: string): boolean {
  if (timeRestrict === false) return true;
  const { minutes } = wallClock(now, zone);
  return minutesOf(startTime ?? '') < minutes && minutes < minutesOf(endTime ?? '');
}
