import { Component, inject } from '@angular/core';

import { SHIPPING_METHOD } from '../../../records/shipping-method';
import { recordList } from '../../components/record-list/record-list';
import { ShippingService } from '../../services/shipping/shipping.service';

@Component({
  standalone: false,
  template: `
    <app-record-list
      [list]="list"
      title="Shipping Methods"
      back="controls/shipping"
      empty='"Shipping Methods" are selected by customers in the checkout. You currently have no "Shipping Methods".'
    >
      @for (method of list.shown | inSteps; track method.id) {
        <app-record-row exportedByRow [list]="list" [record]="method">
          <!-- A look at what customers see: the switch that is stored is the editor's. -->
          <ion-button
            end
            slot="start"
            [icon]="method.disabled ? 'close' : 'checkmark'"
            [attr.aria-label]="method.disabled ? 'Disabled' : 'Enabled'"
            (click)="method.disabled = !method.disabled"
          />
          {{ method.name | capitals }}
        </app-record-row>
      }
    </app-record-list>
  `,
})
export class CheckoutSettingsAddShippingMethodPage {
  private readonly shipping = inject(ShippingService);
  readonly list = recordList(SHIPPING_METHOD, {
    held: () => (this.shipping.loading ? null : this.shipping.shippingMethods),
    askEdit: ['Edit Shipping Method', 'Edit shipping method?'],
    reordered: ['Saved', 'Saved shipping methods.'],
  });
}
