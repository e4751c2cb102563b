import { Component } from '@angular/core';

import { PRODUCT } from '../../../records/product';
import { PRODUCT_COLLECTION } from '../../../records/product-collection';
import { recordList } from '../../components/record-list/record-list';

@Component({
  standalone: false,
  template: `
    <app-record-list
      [list]="list"
      title="Products"
      back="controls/store"
      empty="&quot;Products&quot; can be added by users to their 'cart'. Afterwhich they can be purchased using the 'checkout'. You currently have no &quot;Products&quot;."
    >
      @for (product of list.shown | inSteps; track product.id) {
        <app-record-row [list]="list" [record]="product">
          {{ product.title | capitals }}
          <ion-button end icon="cube" aria-label="Inventory" [routerLink]="'/products/manager/inventory/' + product.id" />
        </app-record-row>
      }
    </app-record-list>
  `,
})
export class MenuItemManagerPage {
  readonly list = recordList(PRODUCT, {
    filter: { field: 'collection', kind: PRODUCT_COLLECTION, label: 'Collection:', header: 'Collections', all: 'All Products' },
    reordered: ['Reordered', 'Products reordered saved'],
  });
}
