import { Component, inject } from '@angular/core';

import type { ShippingAddress } from '../../../records/order';
import { defaultAddress } from '../../../rules/shipping';
import { modalResult } from '../../services/overlays/modal-result';
import { ShippingService } from '../../services/shipping/shipping.service';

/** Where a subscription is sent. It answers "done" with one of the customer's addresses. */
@Component({
  standalone: false,
  template: `
    <app-modal-page look="customer" title="Delivery" [result]="result">
      <div class="column">
        <ion-card class="displayItem above">
          <ion-item lines="none">
            <ion-label><h2 class="header">Address'</h2></ion-label>
            <ion-button slot="end" icon="add-circle" aria-label="Add address" (click)="shipping.editAddress()" />
          </ion-item>
        </ion-card>
        <app-address-choice [chosen]="selected?.id ?? null" (choose)="select($event)" />
        @if (selected; as address) {
          <ion-button class="orderbutton" expand="block" (click)="result.close('done', address)">Select</ion-button>
        }
      </div>
    </app-modal-page>
  `,
})
export class SubscriptionsSubscribeDeliveryPage {
  readonly shipping = inject(ShippingService);
  readonly result = modalResult<ShippingAddress, 'done'>();

  private picked: string | null = null;

  /** The checkout's choice counts here too, and the other way round; an order that is picked up has no address of the customer. */
  get selected(): ShippingAddress | null {
    const { shippingAddresses: saved, selectedShippingAddress: shared } = this.shipping;
    const chosen = this.picked ?? shared?.id;
    return saved.find(({ id }) => id === chosen) ?? defaultAddress(saved);
  }

  select(id: string): void {
    this.picked = id;
    this.shipping.selectAddress(id);
  }
}
