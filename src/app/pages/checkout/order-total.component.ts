import { Component, inject } from '@angular/core';

import { AuthService } from '../../services/auth/auth.service';
import { oneAtATime } from '../../services/one-at-a-time';
import { CardOrderService } from '../../services/order/card-order.service';
import { OrderRefusal } from '../../services/order/order-refusal';
import { OrderService } from '../../services/order/order.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { CardWalletService } from '../../services/payment/card-wallet.service';
import { type ChosenPayment, PaymentService } from '../../services/payment/payment.service';
import { ThemeService } from '../../services/theme/theme.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** The sum, and the two ways to order: paid now, or sent unpaid. */
@Component({
  selector: 'app-order-total',
  standalone: false,
  styles: ':host { display: contents; }',
  template: `
    <ion-card class="displayItem">
      <ion-item lines="none">
        <ion-thumbnail slot="start"><img alt="" [src]="theme.images.inappicon" /></ion-thumbnail>
        <ion-label>
          <h2 class="header">Total</h2>
          <p class="subheader">Including \${{ order.gst }} GST</p>
        </ion-label>
        <ion-chip slot="end" class="price">\${{ order.total }}</ion-chip>
      </ion-item>
      <div class="acts">
        @if (order.showPay() && order.total > 0 && payment.stripeKeyAvailable) {
          <ion-button class="orderbutton" expand="block" (click)="paymentConfirmation()">
            <ion-icon slot="start" name="card" />Pay Now
          </ion-button>
        }
        @if (order.showSend() || (order.showPay() && !order.total)) {
          <ion-button class="orderbutton" expand="block" (click)="sendUnpaidHandler()">
            <ion-icon slot="start" name="paper-plane" />Send
          </ion-button>
        }
      </div>
    </ion-card>
  `,
})
export class OrderTotalComponent {
  readonly order = inject(OrderService);
  readonly payment = inject(PaymentService);
  readonly theme = inject(ThemeService);
  private readonly cardOrder = inject(CardOrderService);
  private readonly wallet = inject(CardWalletService);
  private readonly auth = inject(AuthService);
  private readonly overlays = inject(Overlays);
  private readonly ui = inject(UiFeedbackService);
  private readonly once = oneAtATime();

  async paymentConfirmation(): Promise<void> {
    const amount = this.order.total;
    const uid = this.auth.uid;
    if (!uid) return;
    const meta = { type: 'product', location: this.auth.getCurrentActiveLocationLid(), uid } as const;
    const sheet = () => import('../checkout-payment-confirm/checkout-payment-confirm.page').then((m) => m.CheckoutPaymentConfirmPage);
    const pay = async (payment: ChosenPayment): Promise<boolean> => {
      if (this.order.total === amount) return this.cardOrder.orderAndPay(payment);
      await this.order.handleOrderError(new OrderRefusal('changed')); // the sheet still asks for the old amount
      return true;
    };
    await this.overlays.openModal(sheet, { label: 'Order', amount, meta, pay });
  }

  async sendUnpaidHandler(): Promise<void> {
    const { order, auth } = this;
    await this.once(async () => {
      try {
        const settings = order.checkoutSettings;
        if (settings?.reqCardOnAccountForSend && !(await this.wallet.ensureCard(settings.reqCardOnAccountMessage))) return;
        if (!auth.userObject) throw new Error('Nobody is signed in.');
        await this.ui.busy(order.createOrder(auth.userObject, settings?.orderStatus[0]?.name, order.total, false, null, null, 0, 0));
      } catch (error) {
        await order.handleOrderError(error);
      }
    });
  }
}
