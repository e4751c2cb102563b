import { booleanAttribute, Component, input } from '@angular/core';

import { cardFacts } from '../../../records/payment';
import type { PaymentSheet } from './payment-sheet';

/** What every payment sheet shows. A row of the sheet's own stands below the total. */
@Component({
  selector: 'app-payment-sheet',
  standalone: false,
  templateUrl: './payment-sheet.component.html',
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
export class PaymentSheetComponent {
  readonly sheet = input.required<PaymentSheet>();
  /** Of a customer's own payment. */
  readonly title = input.required<string>();
  /** The way to a first card. */
  readonly add = input.required<string>();
  /** Fees are shown even when there are none. */
  readonly fees = input(false, { transform: booleanAttribute });
  readonly tips = input(true);
  readonly wallet = input(true);
  readonly tooLittle = input(false);
  readonly facts = cardFacts;
}
