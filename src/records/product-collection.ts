/*
 * Adds a daily time window to the common record group and describes the resulting kind.
 */
import type { RecordKind } from './kind';
import { blankGroup, type RecordGroup } from './record-group';

/** A group of products. */
export interface ProductCollection extends RecordGroup {
  /** Open only from `startTime` to `endTime`, as "HH:mm". */
  timeRestrict: boolean;
  startTime: string;
  endTime: string;
}

export const PRODUCT_COLLECTION: RecordKind<ProductCollection> = {
  path: 'collections/collections/collections',
  noun: 'collection',
  title: 'name',
  list: 'collection/manager',
  editor: 'collection/manager',
  help: 'products',
  asset: 'product_collection',
  // Both times are filled in although `timeRestrict` starts off, as their type allows no null:
  // switching it on alone gives 00:01 to 23:59.
  blank: () => ({ ...blankGroup(), timeRestrict: false, startTime: '00:01', endTime: '23:59' }),
};
