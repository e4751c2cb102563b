import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';

import type { ShippingAddress } from '../../../records/order';
import { textIn } from '../../../rules/untrusted';
import { ShippingService } from '../../services/shipping/shipping.service';

/**
 * One of the customer's addresses; swiping it makes it the default one. Where he chooses among them, in a group of radio buttons, it can be
 * edited by swiping too. A button of the page's own is marked `end`.
 */
@Component({
  selector: 'app-saved-address',
  standalone: false,
  template: `
    @let it = address();
    <ion-item-sliding>
      <ion-item lines="none">
        @if (choosable()) {
          <ion-radio justify="start" labelPlacement="end" [value]="it.id"><ng-container [ngTemplateOutlet]="lines" /></ion-radio>
        } @else {
          <ion-label><ng-container [ngTemplateOutlet]="lines" /></ion-label>
        }
        <ng-content select="[end]" />
      </ion-item>
      <ion-item-options side="end">
        @if (choosable()) {
          <app-swipe-option label="Edit" icon="brush" (press)="edit.emit()" />
        }
        <app-swipe-option label="Set as default" icon="star-outline" color="secondary" (press)="shipping.setDefault(it)" />
      </ion-item-options>
    </ion-item-sliding>
    <ng-template #lines>
      <h2 class="header">{{ it.recipientName }}</h2>
      <p class="subheader">{{ it.streetAddress }}, {{ it.city }}</p>
      <p class="subheader">{{ it.state }} {{ it.postcode }} {{ country() }}</p>
    </ng-template>
  `,
})
export class SavedAddressComponent {
  readonly shipping = inject(ShippingService);
  readonly address = input.required<ShippingAddress>();
  readonly choosable = input(false, { transform: booleanAttribute });
  readonly edit = output();
  readonly country = computed(() => textIn(this.address().country)?.toUpperCase());
}
