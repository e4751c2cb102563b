import { inject, Injectable } from '@angular/core';

import { PRODUCT, type Product } from '../../../records/product';
import { byIndex } from '../../../rules/by-index';
import { Database } from '../database/database.service';

/** Every product, in the order of the staff. */
@Injectable({ providedIn: 'root' })
export class ProductService {
  products: Product[] = [];

  constructor() {
    inject(Database)
      .liveList<Product>(PRODUCT.path)
      .subscribe((products) => (this.products = byIndex(products)));
  }
}
