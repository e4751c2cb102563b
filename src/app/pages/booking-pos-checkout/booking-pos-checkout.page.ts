import { Component, inject, input, linkedSignal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import type { Booking } from '../../../records/booking';
import { counterSale } from '../../../rules/booking';
import type { Buyer } from '../../../rules/purchase';
import type { Customer } from '../../components/customer-search/customer-search.component';
import { BookingStoreService } from '../../services/booking/booking-store.service';
import { oneAtATime } from '../../services/one-at-a-time';
import { OrderService } from '../../services/order/order.service';
import { modalResult } from '../../services/overlays/modal-result';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** Staff book at the counter, for a customer or for a guest without an account. */
@Component({
  standalone: false,
  template: `
    <app-modal-page title="Pos" [result]="result">
      <div class="column">
        <app-customer-search
          title="Selected Customer"
          none="no matching users found, please try again or add a new user"
          [chosen]="customer"
          (picked)="customer = $event"
        />
        <app-section title="Processing">
          <app-select-row label="Payment Method" placeholder="select" [options]="methods" [(value)]="paymentMethod" />
          <app-number-row label="Price" placeholder="10.90" [disabled]="true" [value]="booking().bookableItem.price" />
          <app-text-row label="Notes" placeholder="notes" [(value)]="note" />
        </app-section>
        <ion-button expand="block" (click)="submit()">Submit</ion-button>
      </div>
    </app-modal-page>
  `,
})
export class BookingPosCheckoutPage {
  private readonly store = inject(BookingStoreService);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);
  private readonly once = oneAtATime();

  /** As the booking form has prepared it for whoever stands at the counter. */
  readonly booking = input.required<Booking>();
  readonly result = modalResult();

  readonly methods = [...(inject(OrderService).checkoutSettings?.instorePaymentMethods ?? []), { value: null, label: 'none' }];
  customer: (Customer & Buyer) | null = null;
  /** Null leaves the booking unpaid. */
  readonly paymentMethod = linkedSignal(() => this.booking().paymentMethod);
  readonly note = linkedSignal(() => this.booking().note);

  async submit(): Promise<void> {
    await this.once(async () => {
      const sale = { ...counterSale(this.booking(), this.customer, this.paymentMethod(), new Date()), note: this.note() || null };
      try {
        await this.ui.busy(this.store.bookAtCounter(sale));
      } catch (error) {
        console.error(error);
        return this.ui.presentToast('An error occurred. booking was not added. Please try again.', 2000);
      }
      await this.result.close();
      await this.nav.navigateRoot('/bookables');
      await this.ui.presentAlert('Added Booking', 'POS Mode', 'Booking was added');
    });
  }
}
