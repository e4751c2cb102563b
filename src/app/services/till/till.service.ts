import { inject, Injectable } from '@angular/core';

import type { ChargeMeta } from '../../../records/payment';
import { cents } from '../../../rules/money';
import { refundLeft, refundOf } from '../../../rules/refund';
import { OrderService } from '../order/order.service';
import { Overlays } from '../overlays/overlays.service';
import { bookingPayment, orderPayment } from '../overlays/windows';
import { type PaidByCard, PaymentService } from '../payment/payment.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** What is to be paid for. */
export interface Due {
  /** As it stands beside the amount: "Order". */
  label: string;
  id: string;
  amount: number;
  type: ChargeMeta['type'];
  location: string | null;
  /** The customer; null for a guest. */
  uid: string | null;
  /** The customer had to save a card, which can be charged now. */
  cardKept: boolean;
}

/** What was paid, and by which method; cards are "stripe" and have a charge. */
export interface Paid {
  /** Of the order or booking. */
  id: string | null;
  amount: number;
  refunded: number;
  method: string | null;
  chargeId: string | null;
}

/** How the desk's record of it takes part. */
export interface Ledger<T> {
  /** Fails when somebody else has moved the money already. */
  check: () => Promise<void>;
  /** What is taken by hand it checks by itself. */
  store: (moved: T) => Promise<void>;
}

/** What staff do with money at a desk: take a payment, give one back. */
@Injectable({ providedIn: 'root' })
export class Till {
  private readonly ui = inject(UiFeedbackService);
  private readonly overlays = inject(Overlays);
  private readonly payment = inject(PaymentService);
  private readonly orders = inject(OrderService);

  /** By a method of the store, which is only noted, or by the customer's saved card. */
  async takePayment(header: string, due: Due, ledger: Ledger<{ method: string; card: PaidByCard | null }>): Promise<void> {
    const settings = this.orders.checkoutSettings;
    if (!settings) return;
    const methods = [...settings.instorePaymentMethods, ...(due.cardKept && due.uid ? ['stripe'] : [])];
    const options = methods.map((method) => ({ value: method, label: method }));
    const method = await this.ui.choose(header, options, null);
    if (!method) return;
    if (method !== 'stripe') {
      await this.ui.report(this.ui.busyIfSlow(ledger.store({ method, card: null })));
      return;
    }
    const { label, id: paidFor, amount, type, location, uid } = due;
    const sheet = { label, amount, meta: { type, location, uid: uid as string }, paidFor, check: ledger.check, postPay: true };
    const charged = await (type === 'booking'
      ? this.overlays.openModal(bookingPayment, sheet)
      : this.overlays.openModal(orderPayment, sheet));
    if (!charged) return;
    await ledger.store({ method, card: charged.data }).catch(async (error: unknown) => {
      console.error(error);
      await this.ui.presentAlert('Error', null, `Your ${label.toLowerCase()} has not been marked as paid.`);
    });
  }

  /** A card payment is sent back; what was paid in the store is given back by hand. `store` gets the amount. */
  async refund(header: string, { id, amount, refunded, method, chargeId }: Paid, ledger: Ledger<number>): Promise<void> {
    const refund = await this.askRefund(header, amount, refunded);
    if (!refund) return;
    const move = async () => {
      await ledger.check();
      if (method === 'stripe') {
        await this.payment.refundCharge(chargeId as string, refund, cents(refunded), null, id);
        // The server notes it too, and knows what others have given back in the meantime.
        const isNoted = await ledger.check().then(
          () => false,
          () => true,
        );
        if (isNoted) return;
      }
      await ledger.store(refund / 100);
    };
    await this.ui.report(this.ui.busy(move()), 'Refunded');
  }

  /** In cents; null when nothing is to be paid back. */
  private async askRefund(header: string, amount: number, refunded: number): Promise<number | null> {
    const left = refundLeft(amount, refunded);
    if (!left) return null;
    const explanation =
      `Either input an exact dollar amount to refund from this order or press 'full amount' to refund the entire order. ` +
      `You cannot refund amounts greater than the origonal order. If you enter a higher amount, the full order value will be refunded. ` +
      `The full value of the order is $${amount}`;
    for (let [typed, complaint] = ['', '']; ; complaint = `"${typed}" is not an amount above $0.<br><br>`) {
      const field = { name: 'refundAmount', placeholder: '14.75', value: typed };
      const answer = await this.ui.promptFor(header, [field], ['Full Amount', 'Refund Inputted Value'], complaint + explanation);
      if (!answer) return null;
      if (answer.action === 'Full Amount') return left;
      typed = answer.typed['refundAmount'] ?? '';
      const refund = refundOf(typed, left);
      if (refund || !typed.trim()) return refund;
    }
  }
}
