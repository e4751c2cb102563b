import { Component, ElementRef, viewChild } from '@angular/core';

import { type CardForm, openCardForm } from '../../services/payment/card-form';
import { CardWallet } from '../card-wallet/card-wallet';

/** The wallet in a browser: the card is typed into the provider's own form. */
@Component({
  standalone: false,
  template: `
    <app-card-wallet [wallet]="this">
      <form (submit)="$event.preventDefault(); formHandler()">
        <ion-card class="displayItem">
          <div #cardelement class="cardelement"></div>
          @if (formError) {
            <p class="must" role="alert">{{ formError }}</p>
          }
          <div class="acts">
            <ion-button class="orderbutton" expand="block" [disabled]="!formComplete" (click)="formHandler()">
              <ion-icon slot="start" name="card" />Add
            </ion-button>
          </div>
        </ion-card>
      </form>
    </app-card-wallet>
  `,
  styles: `
    .cardelement {
      min-height: 44px;
      padding: 4px 12px;
    }
    // The provider's own form is one field, without a frame.
    .framed {
      min-height: 0;
      margin: 8px 10px 12px;
      padding: 14px 12px;
      border: 1px solid color-mix(in srgb, currentcolor 45%, transparent);
      border-radius: 8px;
      &.focus {
        outline: 2px solid currentcolor;
        outline-offset: -1px;
      }
    }
    .must {
      padding: 0 12px 8px;
    }
  `,
})
export class CardManagerWebPage extends CardWallet {
  private readonly cardelement = viewChild.required<ElementRef<HTMLElement>>('cardelement');
  private form: CardForm | null = null;
  formComplete = false;
  formError: string | null = null;

  protected async prepare(key: string): Promise<void> {
    this.form = await openCardForm(key, this.cardelement().nativeElement, ({ complete, error }) => {
      this.formComplete = complete;
      this.formError = error;
    });
  }

  async formHandler(): Promise<void> {
    const { form } = this;
    if (!form) return;
    await this.add(async () => {
      try {
        await this.payment.attachSource(form.createSource(), this.auth.uid ?? '');
      } finally {
        form.clear();
      }
    });
  }
}
