import type { RecordKind } from './kind';
import type { Stored } from './stored';

/** A lower-case word with a category that products can refer to. */
export interface FilteringTag extends Stored {
  index: number;
  name: string;
  category: string;
}

export const FILTERING_TAG: RecordKind<FilteringTag> = {
  path: 'productTags/productTags/productTags',
  noun: 'tag',
  title: 'name',
  list: 'filteringtags/manager',
  editor: 'filteringtags/manager',
  blank: () => ({ id: null, index: 100, name: '', category: '' }),
};
