import { inject, Injectable } from '@angular/core';
import { ReplaySubject } from 'rxjs';

import { PRODUCT_OPTION, type ProductOption } from '../../../records/product-option';
import { type OptionGroup, optionGroups } from '../../../rules/options';
import { Database } from '../database/database.service';

/** The library of options that all products share. */
@Injectable({ providedIn: 'root' })
export class ProductOptionsService {
  productOptions: ProductOption[] = [];
  loadingOptions = true;
  allCategories: string[] = [];
  allCategoryGroups: string[] = [];
  /** The library as a tree; pages open and close its branches in place. */
  sortedGroupArray: OptionGroup[] = [];
  /** Tells when the library has been read, and again with every change. */
  readonly changed = new ReplaySubject<ProductOption[]>(1);

  constructor() {
    inject(Database)
      .liveList<ProductOption>(PRODUCT_OPTION.path)
      .subscribe((options) => {
        this.productOptions = options;
        this.allCategories = [...new Set(options.map(({ category }) => category))];
        this.allCategoryGroups = [...new Set(options.map(({ categoryGroup }) => categoryGroup))];
        this.sortedGroupArray = optionGroups(options);
        this.loadingOptions = false;
        this.changed.next(options);
      });
  }

  /** Products may hold the ids of options that no longer exist. */
  returnOptionFromId(id: string): ProductOption | null {
    return this.productOptions.find((option) => option.id === id) ?? null;
  }
}
