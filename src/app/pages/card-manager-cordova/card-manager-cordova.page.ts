import { Component } from '@angular/core';

import { toField } from '../../../rules/time';
import { type CardDetails, cardTokens } from '../../services/payment/card-tokens';
import { CardWallet } from '../card-wallet/card-wallet';

/** The wallet on a phone: the app's own form, whose card the provider's native client turns into a token on the device. */
@Component({
  standalone: false,
  templateUrl: './card-manager-cordova.page.html',
  styles: `
    ion-item {
      margin: 8px 10px;
      border: 1px solid color-mix(in srgb, currentcolor 45%, transparent);
      border-radius: 8px;
      &:focus-within {
        outline: 2px solid currentcolor;
        outline-offset: -1px;
      }
    }
    ion-datetime {
      color: var(--ion-text-color); // white in every theme
    }
  `,
})
export class CardManagerCordovaPage extends CardWallet {
  cardNumber = '';
  /** Begins with year and month, "2030-04". */
  expDate: string | null = null;
  cvc = '';
  picking = false;
  readonly today = toField(new Date(), 'date');

  /** The wheel begins at this month, which counts without being turned. */
  pick(): void {
    this.picking = !this.picking;
    this.expDate ??= this.today;
  }

  protected prepare(key: string): Promise<void> {
    return cardTokens.setPublishableKey({ key });
  }

  createCard(): CardDetails {
    const [expYear = '', expMonth = ''] = (this.expDate ?? '').split('-');
    return { number: this.cardNumber, expMonth, expYear, cvc: this.cvc };
  }

  /** Only lengths are tested here; the provider knows the rest. */
  disableSubmit(): boolean {
    return this.cardNumber.length !== 16 || !this.expDate || this.cvc.length !== 3;
  }

  submitCard(): Promise<void> {
    return this.add(async () => this.payment.attachSourceWithToken(await cardTokens.createCardToken(this.createCard())));
  }
}
