import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import { PRODUCT, type Product } from '../../../records/product';
import { PRODUCT_COLLECTION, type ProductCollection } from '../../../records/product-collection';
import { percentageOff } from '../../../rules/price';
import { visibleRecords } from '../../components/cards/visible-records';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { ThemeService } from '../../services/theme/theme.service';

/** The products of one collection, or of the whole store. */
@Component({ standalone: false, templateUrl: './menu.page.html' })
export class MenuPage {
  private readonly auth = inject(AuthService);
  readonly theme = inject(ThemeService);
  readonly menuId: string | undefined = inject(ActivatedRoute).snapshot.params['id'];
  /** Undefined until it has been read, null where there is none. */
  collection: ProductCollection | null | undefined = this.menuId === undefined ? null : undefined;
  readonly products = visibleRecords(PRODUCT, this.menuId ? [['collection', '==', this.menuId]] : []);
  readonly returnRoundedPercentageOff = percentageOff;

  constructor() {
    const database = inject(Database);
    if (this.menuId === undefined) return;
    const path = `${PRODUCT_COLLECTION.path}/${this.menuId}`;
    whileShown(() => database.live<ProductCollection>(path).subscribe((collection) => (this.collection = collection)));
  }

  /** Products wait for their collection: one that is not for this user must not show them for a moment. */
  get menu(): Product[] | null {
    return this.collection === undefined ? null : this.products.records;
  }

  get restrictCheckPassed(): boolean {
    return !this.collection || this.auth.passes(this.collection);
  }

  isUnavailable({ currentlyUnavailable }: Product): boolean {
    return currentlyUnavailable.includes(this.auth.getCurrentActiveLocationLid() ?? '');
  }

  linkTo({ id }: Product): (string | null)[] {
    return this.menuId ? ['/collections', this.menuId, id] : ['/products', id];
  }
}
