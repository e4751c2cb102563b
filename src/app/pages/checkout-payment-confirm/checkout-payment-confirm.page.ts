import { Component } from '@angular/core';

import { reducedPayment } from '../../../rules/totals';
import { PaymentSheet } from '../payment-sheet/payment-sheet';

/** Pays an order. Staff who charge a customer's card may reduce the price. */
@Component({
  standalone: false,
  template: `
    <app-payment-sheet [sheet]="this" title="Confirm Payment" add="Add Cards" [tooLittle]="postPay() && price <= 1">
      @if (postPay()) {
        <ion-item lines="none">
          <ion-input class="ion-text-right" type="number" placeholder="%" [label]="'Discount ($' + price + ')'" [(ngModel)]="discount" />
        </ion-item>
      }
    </app-payment-sheet>
  `,
})
export class CheckoutPaymentConfirmPage extends PaymentSheet {
  protected readonly failed = ['Payment Error', null] as const;
  /** In per cent. */
  discount: number | null = null;

  override get price(): number {
    return reducedPayment(this.quote.total, this.discount ?? 0);
  }
}
