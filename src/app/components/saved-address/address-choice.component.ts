import { Component, inject, input, output } from '@angular/core';

import { ShippingService } from '../../services/shipping/shipping.service';

/** The customer chooses one of his addresses. */
@Component({
  selector: 'app-address-choice',
  standalone: false,
  template: `
    <ion-radio-group aria-label="Address" [value]="chosen()" (ionChange)="choose.emit($event.detail.value)">
      @for (saved of shipping.shippingAddresses; track saved.id) {
        <ion-card class="displayItem">
          <app-saved-address choosable [address]="saved" (edit)="shipping.editAddress(saved)" />
        </ion-card>
      } @empty {
        @if (shipping.loadingAddresses) {
          <app-loading />
        } @else {
          <ion-card class="displayItem">
            <ion-item button lines="none" [detail]="false" (click)="shipping.editAddress()">
              <ion-label>
                <h2 class="header">None</h2>
                <p class="subheader">Add a shipping address.</p>
              </ion-label>
              <ion-icon slot="end" name="add-circle" />
            </ion-item>
          </ion-card>
        }
      }
    </ion-radio-group>
  `,
})
export class AddressChoiceComponent {
  readonly shipping = inject(ShippingService);
  /** Its id. */
  readonly chosen = input.required<string | null>();
  readonly choose = output<string>();
}
