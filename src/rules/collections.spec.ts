import { PRODUCT_COLLECTION } from '../records/product-collection';
import { isOpenNow } from './collections';

it.each([
  ['00:01', '23:59', '00:02', true],
  ['00:01', '23:59', '23:58', true],
  ['00:01', '23:59', '00:01', false],
  ['00:01', '23:59', '23:59', false],
  ['22:00', '02:00', '23:00', false],
])('a collection from %s to %s is open at %s by the clock of its location: %s', (startTime, endTime, time, open) => {
  const collection = { ...PRODUCT_COLLECTION.blank(), timeRestrict: true, startTime, endTime };
  expect(isOpenNow(collection, new Date(`2026-06-15T${time}:30+10:00`), 'Australia/Melbourne')).toBe(open);
  expect(isOpenNow({ ...collection, timeRestrict: false }, new Date(), 'Australia/Melbourne')).toBe(true);
});
