import { Component, inject } from '@angular/core';

import { addressLine } from '../../../rules/locations';
import { AnalyticsService } from '../../services/analytics/analytics.service';
import { DiscountClaims } from '../../services/order/discount-claims.service';
import { OrderService } from '../../services/order/order.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { ShippingService } from '../../services/shipping/shipping.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** What the customer may still choose for the whole order: a discount code, the delivery and a note. */
@Component({
  selector: 'app-order-choices',
  standalone: false,
  styles: ':host { display: contents; }',
  template: `
    @let settings = order.checkoutSettings;
    @let method = shipping.selectedShippingMethod;
    @let address = shipping.selectedShippingAddress;
    <ion-card class="displayItem">
      @if (order.activeDiscountCode; as code) {
        <ion-item button lines="none" [detail]="false" (click)="removeDiscountCode()">
          <ion-icon slot="start" class="icon" name="list-box" />
          <ion-label>
            <h2 class="header">Discount</h2>
            <p class="subheader">
              Code: {{ code.code }}. {{ code.type }}: {{ code.type === 'percentage' ? code.percentage : code.fixedDiscount }}
            </p>
          </ion-label>
          <ion-chip slot="end" class="price">- \${{ order.discount }}</ion-chip>
        </ion-item>
      } @else if (settings?.allowDiscountCheckout && !order.checkIfAnyProductDiscountCodesInOrder()) {
        <ion-item button lines="none" [detail]="true" (click)="claimDiscountCode()">
          <ion-icon slot="start" class="icon" name="list" />
          <ion-label>
            <h2 class="header">Discount</h2>
            <p class="subheader">Press to add order discount code.</p>
          </ion-label>
        </ion-item>
      }
      @if (settings?.requireShippingSelection) {
        @if (method && address) {
          <ion-item button lines="none" [detail]="false" (click)="removeShippingMethod()">
            <ion-icon slot="start" class="icon" name="list-box" />
            <ion-label>
              <h2 class="header">{{ method.name }}</h2>
              <p class="subheader">
                @if (method.makeFreeIfOverPriceHurdle) {
                  Free on orders over \${{ method.freeShippingPriceHurdle }}.
                }
                {{ addressLine(address) }}
              </p>
            </ion-label>
            <ion-chip slot="end" class="price">\${{ order.shipping }}</ion-chip>
          </ion-item>
        } @else {
          <ion-item button lines="none" [detail]="true" (click)="shippingSelectionsModal()">
            <ion-icon slot="start" class="icon" name="list" />
            <ion-label>
              <h2 class="header">{{ settings?.shippingName | capitals }}</h2>
              <p class="must">Make {{ settings?.shippingName }} selections to proceed.</p>
            </ion-label>
          </ion-item>
        }
      }
      <ion-item button lines="none" [detail]="true" (click)="addNote()">
        <ion-icon slot="start" class="icon" [name]="order.orderNotes ? 'list-box' : 'list'" />
        <ion-label>
          <h2 class="header">Notes</h2>
          <p class="subheader">{{ order.orderNotes || 'Press to add notes to order.' }}</p>
        </ion-label>
      </ion-item>
    </ion-card>
  `,
})
export class OrderChoicesComponent {
  readonly order = inject(OrderService);
  readonly shipping = inject(ShippingService);
  readonly addressLine = addressLine;
  private readonly claims = inject(DiscountClaims);
  private readonly overlays = inject(Overlays);
  private readonly analytics = inject(AnalyticsService);
  private readonly ui = inject(UiFeedbackService);

  async claimDiscountCode(): Promise<void> {
    const code = await this.claims.claim({ kind: 'order' });
    if (!code) return;
    this.order.activeDiscountCode = code;
    this.order.calculateTotal();
    this.trackProgress('discount_code_added', 'discount_code_added');
  }

  async removeDiscountCode(): Promise<void> {
    if (!(await this.claims.mayRemove())) return;
    this.order.activeDiscountCode = null;
    this.order.calculateTotal();
  }

  async shippingSelectionsModal(): Promise<void> {
    this.trackProgress('shipping_select', 'shipping');
    await this.overlays.openModal(() =>
      import('../checkout-shipping-selections/checkout-shipping-selections.page').then((m) => m.CheckoutShippingSelectionsPage),
    );
  }

  async removeShippingMethod(): Promise<void> {
    if (!(await this.ui.confirm('Remove Shipping Method', 'Do you wish to remove the selected shipping method.', 'Remove'))) return;
    this.shipping.clearSelection();
    this.order.calculateTotal();
  }

  /** "Cancel" takes the note away. */
  async addNote(): Promise<void> {
    const answer = await this.ui.prompt('Notes', [{ name: 'notes', placeholder: '...', value: this.order.orderNotes }], 'Done');
    this.order.orderNotes = answer?.['notes'] || null;
  }

  private trackProgress(action: string, step: string): void {
    this.analytics.sendEvent('checkout_progress', action, null, null, { checkout_step: step, checkout_option: null });
  }
}
