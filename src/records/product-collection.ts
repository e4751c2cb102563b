import { type Audience, blankAudience, type NoneTexts, type RecordKind } from './kind';
import type { Stored } from './stored';

/** A group of products. It does not list them: each product names its collection. */
export interface ProductCollection extends Stored, Audience, NoneTexts {
  index: number;
  name: string | null;
  description: string | null;
  icon: string | null;
  photo: string | null;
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
  blank: () => ({
    id: null,
    index: 100,
    name: null,
    description: null,
    icon: null,
    photo: null,
    timeRestrict: false,
    startTime: '00:01',
    endTime: '23:59',
    ...blankAudience(),
    noneMessage: null,
    noneRoute: null,
  }),
};
