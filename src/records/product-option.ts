import type { RecordKind } from './kind';
import type { Stored } from './stored';

/** One priced choice, such as "medium". All products share one library; categories and their groups are plain words. */
export interface ProductOption extends Stored {
  name: string;
  /** Chosen by the customer; in the library: chosen from the start. */
  active: boolean;
  price: number;
  category: string;
  /** Only for the order of the library. */
  categoryGroup: string;
  filterable: boolean;
}

export const PRODUCT_OPTION: RecordKind<ProductOption> = {
  path: 'productOptions/productOptions/productOptions',
  noun: 'option',
  title: 'name',
  list: 'options/manager',
  editor: 'options/manager',
  help: 'products',
  asset: 'product_option',
  blank: () => ({ id: null, name: '', active: false, price: 0, category: '', categoryGroup: '', filterable: false }),
};
