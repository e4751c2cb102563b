import { inject, Injectable } from '@angular/core';

import { customerOrdersPath, type Order } from '../../../records/order';
import { cents } from '../../../rules/money';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { type Charge, Unanswered } from '../payment/charges.service';
import { type ChosenPayment, PaymentService } from '../payment/payment.service';
import { reasonOf, UiFeedbackService } from '../uiFeedback/uiFeedback.service';
import { OrderRefusal } from './order-refusal';
import { OrderService } from './order.service';

/** Orders that the customer pays by card at the checkout: written unpaid first, so that no money moves without an order. */
@Injectable({ providedIn: 'root' })
export class CardOrderService {
  private readonly database = inject(Database);
  private readonly order = inject(OrderService);
  private readonly payment = inject(PaymentService);
  private readonly auth = inject(AuthService);
  private readonly ui = inject(UiFeedbackService);

  /** The card is charged while the customer goes on. True when the payment sheet may close. */
  async orderAndPay(payment: ChosenPayment): Promise<boolean> {
    const { order } = this;
    if (!order.user) return false;
    try {
      const status = order.checkoutSettings?.orderStatus[0]?.name;
      const id = await order.createOrder(order.user, status, order.total, false, null, null, 0, 0);
      void this.payStored(id, payment);
      return true;
    } catch (error) {
      void order.handleOrderError(error);
      return error instanceof OrderRefusal && error.code !== 101;
    }
  }

  /** Charges a card for an order that is stored unpaid. The payment sheet may be gone by then. */
  async payStored(orderId: string, { card, price, inappFeesApplied, tip }: ChosenPayment): Promise<void> {
    const uid = this.auth.uid as string;
    const location = this.auth.getCurrentActiveLocationLid();
    let charge: Charge;
    try {
      const meta = { type: 'product', location, uid } as const;
      charge = await this.payment.chargeSource(card, cents(price), meta, location, orderId, { inappFeesApplied, tip });
    } catch (error) {
      if (error instanceof Unanswered) {
        const unknown = 'There was no answer. Your order has been sent: please see in your purchases whether it has been paid.';
        return this.ui.presentAlert('Payment Error', null, unknown);
      }
      const stored = await this.database.read<Order>(`${customerOrdersPath(uid)}/${orderId}`).catch(() => null);
      const state = '<br><br>Your order has been sent, but has not been marked as paid.';
      return this.ui.presentAlert('Payment Error', null, reasonOf(error) + (stored?.paid ? '' : state)); // at the counter meanwhile
    }
    try {
      await this.order.markPaid(orderId, uid, price, true, 'stripe', charge.id, inappFeesApplied, tip);
    } catch (error) {
      console.error(error);
      await this.ui.presentAlert('Error', null, 'Your order has not been marked as paid.');
    }
  }
}
