import { Component } from '@angular/core';

import { PaymentSheet } from '../payment-sheet/payment-sheet';

/** Pays one booking, or several classes together. */
@Component({
  standalone: false,
  template: ` <app-payment-sheet [sheet]="this" title="Payment" add="Add Card" fees [tips]="!postPay()" [wallet]="!postPay()" /> `,
})
export class BookingPaymentPage extends PaymentSheet {
  protected readonly failed = ['Error', 'Payment Failed'] as const;
}
