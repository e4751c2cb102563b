import { Component } from '@angular/core';

import { PRODUCT_COLLECTION } from '../../../records/product-collection';
import { recordList } from '../../components/record-list/record-list';

@Component({
  standalone: false,
  template: `
    <app-record-list
      [list]="list"
      title="Product Collections"
      back="products/manager"
      empty='"Product Collections" are used to organise "Products". You currently have no "Product Collections".'
    />
  `,
})
export class MenusStaffPage {
  readonly list = recordList(PRODUCT_COLLECTION, { reordered: ['Reordered', 'The collections are shown in has been saved.'] });
}
