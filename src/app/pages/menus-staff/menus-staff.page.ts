import { Component, inject } from '@angular/core';

import { PRODUCT_COLLECTION } from '../../../records/product-collection';
import { recordList } from '../../components/record-list/record-list';
import { MenusService } from '../../services/menus/menus.service';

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
  private readonly menus = inject(MenusService);
  readonly list = recordList(PRODUCT_COLLECTION, {
    held: () => (this.menus.loading ? null : this.menus.allMenus),
    reordered: ['Reordered', 'The collections are shown in has been saved.'],
  });
}
