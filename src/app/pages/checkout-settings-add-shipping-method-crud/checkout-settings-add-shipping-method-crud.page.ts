import { Component, inject } from '@angular/core';

import { SHIPPING_METHOD } from '../../../records/shipping-method';
import { recordEditor } from '../../components/record-editor/record-editor';
import { AuthService } from '../../services/auth/auth.service';
import { GroupsService } from '../../services/groups/groups.service';
import { LocationService } from '../../services/location/location.service';

@Component({ standalone: false, templateUrl: './checkout-settings-add-shipping-method-crud.page.html' })
export class CheckoutSettingsAddShippingMethodCrudPage {
  readonly auth = inject(AuthService);
  readonly groups = inject(GroupsService);
  readonly places = inject(LocationService);

  readonly editor = recordEditor(SHIPPING_METHOD, {
    ask: {
      add: ['Add Shipping Method', 'Add new shipping method?'],
      edit: ['Edit Shipping Method', 'Edit shipping method?'],
      delete: ['Delete Shipping Method', 'Delete shipping method?'],
    },
  });

  constructor() {
    if (this.editor.mode === 'add') this.editor.preset({ availableAt: [...this.places.locationsStrings] });
  }
}
