import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import { PRODUCT, type Product } from '../../../records/product';
import { PRODUCT_COLLECTION } from '../../../records/product-collection';
import { percentageOff } from '../../../rules/price';
import { visibleRecords } from '../../components/cards/visible-records';
import { AuthService } from '../../services/auth/auth.service';
import { ThemeService } from '../../services/theme/theme.service';

/** The products of one collection, or of the whole store. */
@Component({ standalone: false, templateUrl: './menu.page.html' })
export class MenuPage {
  private readonly auth = inject(AuthService);
  readonly theme = inject(ThemeService);
  readonly menuId: string | undefined = inject(ActivatedRoute).snapshot.params['id'];
  readonly products = visibleRecords(PRODUCT, this.menuId ? [['collection', '==', this.menuId]] : [], {
    kind: PRODUCT_COLLECTION,
    id: this.menuId,
  });
  readonly returnRoundedPercentageOff = percentageOff;

  isUnavailable({ currentlyUnavailable }: Product): boolean {
    return currentlyUnavailable.includes(this.auth.getCurrentActiveLocationLid() ?? '');
  }

  linkTo({ id }: Product): (string | null)[] {
    return this.menuId ? ['/collections', this.menuId, id] : ['/products', id];
  }
}
