import { Component, inject } from '@angular/core';

import { AuthService } from '../../services/auth/auth.service';
import { OrderService } from '../../services/order/order.service';
import { ShippingService } from '../../services/shipping/shipping.service';

/** The customer's addresses outside the checkout. A visitor has none and can add none. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="Addresses" icon="pin" back="profile" [loading]="shipping.loadingAddresses">
      <div class="column">
        <ion-card class="displayItem">
          <ion-item lines="none">
            <ion-label>
              <h2 class="header">{{ order.checkoutSettings?.shippingName ?? 'shipping' | capitals }} Address'</h2>
            </ion-label>
            @if (auth.uid) {
              <ion-button slot="end" icon="add-circle" aria-label="Add address" (click)="shipping.editAddress()" />
            }
          </ion-item>
          @for (address of shipping.shippingAddresses; track address.id) {
            <app-saved-address [address]="address">
              <ion-button end slot="end" icon="brush" aria-label="Edit" (click)="shipping.editAddress(address)" />
            </app-saved-address>
          } @empty {
            <ion-item lines="none" [button]="!!auth.uid" [detail]="!!auth.uid" (click)="auth.uid && shipping.editAddress()"
              ><ion-label class="subheader">None</ion-label></ion-item
            >
          }
        </ion-card>
      </div>
    </app-customer-page>
  `,
})
export class UserMyShippingAddressesPage {
  readonly auth = inject(AuthService);
  readonly order = inject(OrderService);
  readonly shipping = inject(ShippingService);
}
