import { Directive, inject, input, OnInit } from '@angular/core';

import { CHECKOUT_SETTINGS, type CheckoutSettings } from '../../../records/checkout-settings';
import type { Sale } from '../../../records/cloud-routes';
import type { CardSource, ChargeMeta } from '../../../records/payment';
import { cents, round } from '../../../rules/money';
import { withFees, tipOf } from '../../../rules/totals';
import { AuthService } from '../../services/auth/auth.service';
import { oneAtATime } from '../../services/one-at-a-time';
import { OrderService } from '../../services/order/order.service';
import { modalResult } from '../../services/overlays/modal-result';
import { CardWalletService } from '../../services/payment/card-wallet.service';
import type { Charge } from '../../services/payment/charges.service';
import { ChosenPayment, PaidByCard, PaymentService } from '../../services/payment/payment.service';
import { reasonOf, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/**
 * Asks for a payment by card: the amount with its fees, a tip, and one button for each saved card. It answers "successful" with the charge.
 * What has to be stored before it is paid gives `pay` and does the rest itself.
 */
@Directive()
export abstract class PaymentSheet implements OnInit {
  private readonly payment = inject(PaymentService);
  private readonly wallet = inject(CardWalletService);
  private readonly orders = inject(OrderService);
  private readonly ui = inject(UiFeedbackService);
  readonly auth = inject(AuthService);

  /** What is paid for, as it stands beside the amount: "Order". */
  readonly label = input.required<string>();
  readonly amount = input.required<number>();
  readonly meta = input.required<ChargeMeta>();
  /** The id of what is paid for: it is charged once, however often somebody tries. Who gives `pay` has none yet. */
  readonly paidFor = input('');
  /** What is stored with its payment, if it is not yet. */
  readonly records = input<Sale['records']>();
  /** Staff charge a card of `meta.uid`. */
  readonly postPay = input(false);
  /** In place of the charge. True closes the sheet, without an answer; what follows may go on after that. */
  readonly pay = input<(payment: ChosenPayment) => Promise<boolean>>();
  /** Asked before the charge; a failure is shown in its place. */
  readonly check = input<() => Promise<void>>();
  readonly result = modalResult<PaidByCard, 'successful'>();

  tip = 0;
  tipPercent: number | null = null;
  postPayCards: CardSource[] = [];
  loadinginit = true;
  private readonly once = oneAtATime();

  /** Title and subtitle of a failure. */
  protected abstract readonly failed: readonly [title: string, subtitle: string | null];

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

  /** Nothing can be priced before the store's settings are there. They stay live: changed fees count at once. */
  get ready(): boolean {
    return this.orders.checkoutSettings !== null;
  }

  get settings(): CheckoutSettings {
    return this.orders.checkoutSettings ?? CHECKOUT_SETTINGS.blank();
  }

  get cards(): CardSource[] {
    return this.postPay() ? this.postPayCards : this.auth.myPaymentSources;
  }

  get loading(): boolean {
    return this.postPay() ? this.loadinginit : this.auth.loadingPaymentSources;
  }

  get quote(): { fees: number; total: number } {
    return withFees(this.amount(), this.settings, this.tip);
  }

  get price(): number {
    return this.quote.total;
  }

  setTip(percent: number): void {
    this.tipPercent = percent;
    this.tip = tipOf(this.amount(), this.settings, percent);
  }

  async payWith(card: CardSource): Promise<void> {
    await this.once(async () => {
      const chosen = { card, price: this.price, inappFeesApplied: this.quote.fees, tip: this.tip };
      const pay = this.pay();
      try {
        if (!pay) {
          const charge = await this.ui.busy(this.charge(chosen));
          await this.result.close('successful', this.paidWith(chosen, charge));
        } else if (await this.ui.busy(pay(chosen))) await this.result.close();
      } catch (error) {
        await this.ui.presentAlert(...this.failed, reasonOf(error));
      }
    });
  }

  private async charge({ card, price, inappFeesApplied, tip }: ChosenPayment): Promise<Charge> {
    await this.check()?.();
    const [meta, location, paidFor] = [this.meta(), this.auth.getCurrentActiveLocationLid(), this.paidFor()];
    const sale = { records: this.records(), inappFeesApplied, tip };
    return this.postPay()
      ? this.payment.chargeSubordinateSource(meta.uid, card, cents(price), meta, location, paidFor, sale)
      : this.payment.chargeSource(card, cents(price), meta, location, paidFor, sale);
  }

  /** An earlier try, whose answer was lost, may have come to another amount: what it had over the price and its fees was the tip. */
  private paidWith(chosen: ChosenPayment, charge: Charge): PaidByCard {
    const price = charge.amount / 100;
    const tip = price === chosen.price ? chosen.tip : Math.max(round(price - this.amount() - chosen.inappFeesApplied), 0);
    return { ...chosen, charge, price, tip };
  }

  /** The wallet lies over the sheet, so the payment goes on where it was. Staff may have got their payment account only there. */
  async cardSettings(): Promise<void> {
    await this.wallet.openCardWallet();
    if (this.postPay()) await this.loadPostPayCards();
  }
}
