import { Component, inject } from '@angular/core';

import { CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { DISCOUNT_CODE } from '../../../records/discount-code';
import { endOfDay } from '../../../rules/time';
import { recordEditor } from '../../components/record-editor/record-editor';
import { entries } from '../../components/record-editor/store';
import { BookablesService } from '../../services/bookables/bookables.service';
import { GroupsService } from '../../services/groups/groups.service';
import { ProductService } from '../../services/product/product.service';

@Component({ standalone: false, templateUrl: './checkout-settings-manage-discount-codes-crud.page.html' })
export class CheckoutSettingsManageDiscountCodesCrudPage {
  readonly groups = inject(GroupsService);
  readonly bookables = inject(BookablesService);
  readonly products = inject(ProductService);
  readonly endOfDay = endOfDay;

  readonly editor = recordEditor(DISCOUNT_CODE, {
    titled: 'discount code',
    ask: { add: ['Add code', 'Add code?'], edit: ['Edit code', 'Edit code?'], delete: ['Delete code', 'Delete code?'] },
    canAdd: ({ code }) => code !== null,
    store: entries(CHECKOUT_SETTINGS, 'discountCodes'),
  });

  readonly types = ['percentage', 'fixed'] as const;
  readonly uses = [
    { value: 'purchases' as const, label: 'purchases' },
    { value: 'bookings' as const, label: 'bookings' },
    { value: null, label: 'either' },
  ];
}
