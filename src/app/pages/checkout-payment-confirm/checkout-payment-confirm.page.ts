import { Component } from '@angular/core';

import { reducedPayment } from '../../../rules/totals';
import { FITTING, typedNumber } from '../../../rules/typed-number';
import { PaymentSheet } from '../payment-sheet/payment-sheet';

/** Pays an order. Staff who charge a customer's card may reduce the price. */
@Component({
  standalone: false,
  template: `
    <app-payment-sheet [sheet]="this" title="Confirm Payment" add="Add Cards" [tooLittle]="postPay() && price <= 1">
      @if (postPay()) {
        <ion-item lines="none">
          <ion-input
            class="ion-text-right"
            inputmode="decimal"
            placeholder="%"
            [label]="'Discount ($' + price + ')'"
            (ionInput)="reduce($event.detail.value ?? '')"
          />
        </ion-item>
      }
    </app-payment-sheet>
  `,
})
export class CheckoutPaymentConfirmPage extends PaymentSheet {
  protected readonly failed = ['Payment Error', null] as const;
  /** In per cent. */
  discount = 0;

  reduce(typed: string): void {
    const percent = typedNumber(typed.replace('%', '') || '0');
    this.discount = FITTING.percent(percent) ? percent : 100; // nobody pays the full price for a slip
  }

  override get price(): number {
    return reducedPayment(this.quote.total, this.discount);
  }
}
