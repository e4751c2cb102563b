import { Component, inject } from '@angular/core';

import { PRODUCT_COLLECTION } from '../../../records/product-collection';
import { visibleRecords } from '../../components/cards/visible-records';
import { ThemeService } from '../../services/theme/theme.service';

/** The store's front: its product collections. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="Collection" icon="list-box" utilityIcon="cart" tabs [list]="collections" noticeRoute="/products">
      <app-card-list [display]="theme.defaults.selectproductcollectiondisplay" [medium]="2">
        @for (it of collections.records | inSteps; track it.id) {
          <app-record-card
            [title]="it.name | capitals"
            [line]="it.description"
            [picture]="it.photo"
            [icon]="it.icon"
            [link]="['/collections', it.id]"
          />
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class MenusIndexPage {
  readonly theme = inject(ThemeService);
  readonly collections = visibleRecords(PRODUCT_COLLECTION);
}
