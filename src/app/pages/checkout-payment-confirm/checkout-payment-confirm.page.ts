import { Component, inject, input, OnInit } from '@angular/core';

import type { CheckoutSettings } from '../../../records/checkout-settings';
import { cardFacts, type CardSource, type ChargeMeta, type ChargeRecord } from '../../../records/payment';
import { cents } from '../../../rules/money';
import { cardPayment, reducedPayment, tipOf } from '../../../rules/totals';
import { AuthService } from '../../services/auth/auth.service';
import { oneAtATime } from '../../services/one-at-a-time';
import { modalResult } from '../../services/overlays/modal-result';
import { CardWalletService } from '../../services/payment/card-wallet.service';
import { ChosenPayment, PaidByCard, PaymentService } from '../../services/payment/payment.service';
import { reasonOf, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/**
 * Asks for a payment by card: the amount with its fees, a tip, and one button for each saved card. It answers "successful" with the charge.
 * What has to be stored before it is paid gives `pay` and does the rest itself.
 */
@Component({
  standalone: false,
  templateUrl: './checkout-payment-confirm.page.html',
  styles: `
    .tips {
      display: flex;
      flex-wrap: wrap;
      justify-content: flex-end;
      align-items: center;
      gap: 4px 8px;
      max-width: 70%;
    }
    ion-button {
      font-weight: 400;
    }
  `,
})
export class CheckoutPaymentConfirmPage implements OnInit {
  private readonly payment = inject(PaymentService);
  private readonly wallet = inject(CardWalletService);
  private readonly ui = inject(UiFeedbackService);
  readonly auth = inject(AuthService);
  readonly facts = cardFacts;

  /** What is paid for, as it stands beside the amount: "Order". */
  readonly label = input.required<string>();
  readonly amount = input.required<number>();
  readonly settings = input.required<CheckoutSettings>();
  readonly meta = input.required<ChargeMeta>();
  /** The id of what is paid for, as far as it is stored. */
  readonly paidFor = input<string>();
  /** Staff charge a card of `meta.uid`, and may reduce the price. */
  readonly postPay = input(false);
  /** In place of the charge. True closes the sheet, without an answer; what follows may go on after that. */
  readonly pay = input<(payment: ChosenPayment) => Promise<boolean>>();
  /** Asked before the charge; a failure is shown in its place. */
  readonly check = input<() => Promise<void>>();
  readonly result = modalResult<PaidByCard, 'successful'>();

  tip = 0;
  tipPercent: number | null = null;
  /** In per cent. */
  discount: number | null = null;
  postPayCards: CardSource[] = [];
  loadinginit = true;
  private readonly once = oneAtATime();

  ngOnInit(): void {
    if (this.postPay()) void this.loadPostPayCards();
  }

  /** Staff without a payment account of their own see no cards. */
  private async loadPostPayCards(): Promise<void> {
    if (this.auth.userObject?.stripeCustomerId !== null) {
      this.postPayCards = await this.payment.getSubordinateCustomer(this.meta().uid).then(
        ({ sources }) => sources.data,
        () => [],
      );
    }
    this.loadinginit = false;
  }

  get cards(): CardSource[] {
    return this.postPay() ? this.postPayCards : this.auth.myPaymentSources;
  }

  get loading(): boolean {
    return this.postPay() ? this.loadinginit : this.auth.loadingPaymentSources;
  }

  get quote(): { fees: number; total: number } {
    return cardPayment(this.amount(), this.settings(), this.tip);
  }

  get price(): number {
    return reducedPayment(this.quote.total, this.discount ?? 0);
  }

  setTip(percent: number): void {
    this.tipPercent = percent;
    this.tip = tipOf(this.amount(), this.settings(), percent);
  }

  async payWith(card: CardSource): Promise<void> {
    await this.once(async () => {
      const chosen = { card, price: this.price, inappFeesApplied: this.quote.fees, tip: this.tip };
      const pay = this.pay();
      try {
        if (!pay) {
          const charge = await this.ui.busy(this.charge(chosen));
          await this.result.close('successful', { ...chosen, charge, price: charge.amount / 100 });
        } else if (await this.ui.busy(pay(chosen))) await this.result.close();
      } catch (error) {
        await this.ui.presentAlert('Payment Error', null, reasonOf(error));
      }
    });
  }

  private async charge({ card, price }: ChosenPayment): Promise<ChargeRecord> {
    await this.check()?.();
    const [meta, location] = [this.meta(), this.auth.getCurrentActiveLocationLid()];
    return this.postPay()
      ? this.payment.chargeSubordinateSource(meta.uid, card, cents(price), meta, location, this.paidFor())
      : this.payment.chargeSource(card, cents(price), meta, location, this.paidFor());
  }

  /** The sheet does not come back: the customer begins the payment again. */
  async cardSettings(): Promise<void> {
    await this.result.close();
    await this.wallet.openCardWallet();
  }
}
