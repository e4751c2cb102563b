import { inject, Injectable } from '@angular/core';

import type { CheckoutSettings } from '../../../records/checkout-settings';
import type { ChargeMeta } from '../../../records/payment';
import { cents } from '../../../rules/money';
import { refundLeft, refundOf } from '../../../rules/refund';
import { Overlays } from '../overlays/overlays.service';
import { type PaidByCard, PaymentService } from '../payment/payment.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** What staff do with money at a desk: take a payment, give one back. The desk stores what it answers. */
@Injectable({ providedIn: 'root' })
export class Till {
  private readonly ui = inject(UiFeedbackService);
  private readonly overlays = inject(Overlays);
  private readonly payment = inject(PaymentService);

  /** One of the store's methods, "stripe" for the customer's saved card, or null. Cards can be charged only where customers must keep one. */
  choosePayment(header: string, settings: CheckoutSettings, customer: string | null): Promise<string | null> {
    const card = settings.reqCardOnAccountForSend && customer ? ['stripe'] : [];
    const methods = [...settings.instorePaymentMethods, ...card];
    return this.ui.choose(
      header,
      methods.map((method) => ({ value: method, label: method })),
      null,
    );
  }

  /** Charges a saved card of the customer, with fees and tip. `check` stops it at the last moment: somebody else may take the payment too. */
  async chargeCustomer(
    label: string,
    amount: number,
    settings: CheckoutSettings,
    meta: ChargeMeta,
    check?: () => Promise<void>,
  ): Promise<PaidByCard | null> {
    const answer = await this.overlays.openModal(
      () => import('../../pages/checkout-payment-confirm/checkout-payment-confirm.page').then((file) => file.CheckoutPaymentConfirmPage),
      { label, amount, settings, meta, check, postPay: true },
    );
    return answer?.data ?? null;
  }

  /** How much to pay back, in cents; null when nothing is. */
  async askRefund(header: string, noun: string, price: number, refunded: number): Promise<number | null> {
    const left = refundLeft(price, refunded);
    const explanation =
      `Either input an exact dollar amount to refund from this ${noun} or press 'full amount' to refund the entire ${noun}. ` +
      `You cannot refund amounts greater than the origonal ${noun}. If you enter a higher amount, the full ${noun} value will be refunded. ` +
      `The full value of the ${noun} is $${price}`;
    const field = { name: 'refundAmount', placeholder: '14.75' };
    const answer = await this.ui.promptFor(header, [field], ['Full Amount', 'Refund Inputted Value'], explanation);
    if (!answer) return null;
    return answer.action === 'Full Amount' ? left || null : refundOf(answer.typed['refundAmount'] ?? '', left);
  }

  /** Sends a card payment back; what was paid in the store is given back by hand. */
  async refund(
    { paymentType, chargeId, refundedAmount }: { paymentType: string | null; chargeId: string | null; refundedAmount: number },
    amount: number,
  ): Promise<void> {
    if (paymentType === 'stripe') await this.payment.refundCharge(chargeId as string, amount, cents(refundedAmount));
  }
}
