import { booleanAttribute, Component, inject, input, output } from '@angular/core';

import type { ShippingAddress } from '../../../records/order';
import { ShippingService } from '../../services/shipping/shipping.service';

/** One of the customer's addresses; swiping it makes it the default one. `start` and `end` mark what stands in its row. */
@Component({
  selector: 'app-saved-address',
  standalone: false,
  template: `
    @let it = address();
    <ion-item-sliding #row>
      <ion-item lines="none">
        <ng-content select="[start]" />
        <ion-label>
          <h2 class="header">{{ it.recipientName }}</h2>
          <p class="subheader">{{ it.streetAddress }}, {{ it.city }}</p>
          <p class="subheader">{{ it.state }} {{ it.postcode }} {{ it.country | uppercase }}</p>
        </ion-label>
        <ng-content select="[end]" />
      </ion-item>
      <ion-item-options side="end">
        @if (swipeToEdit()) {
          <ion-item-option aria-label="Edit" (click)="edit.emit(); row.close()"><ion-icon slot="icon-only" name="brush" /></ion-item-option>
        }
        <ion-item-option color="secondary" aria-label="Set as default" (click)="shipping.setDefault(it); row.close()">
          <ion-icon slot="icon-only" name="mail" />
        </ion-item-option>
      </ion-item-options>
    </ion-item-sliding>
  `,
})
export class SavedAddressComponent {
  readonly shipping = inject(ShippingService);
  readonly address = input.required<ShippingAddress>();
  readonly swipeToEdit = input(false, { transform: booleanAttribute });
  readonly edit = output();
}
