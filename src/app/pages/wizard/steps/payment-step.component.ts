import { Component, inject } from '@angular/core';

import { environment } from '../../../../environments/environment';
import { arePaymentKeys } from '../../../../records/payment';
import { Device } from '../../../services/device/device.service';
import { PaymentService } from '../../../services/payment/payment.service';
import { UiFeedbackService } from '../../../services/uiFeedback/uiFeedback.service';
import { WizardService } from '../wizard.service';

const PROVIDER = 'https://stripe.com';
const DASHBOARD = 'https://dashboard.stripe.com';

const PREPARATION = [
  { text: `1. Create a stripe account at ${PROVIDER}`, address: PROVIDER },
  { text: '2. Activate your account to process payments', address: `${DASHBOARD}/account/details` },
  { text: '3. Retrieve stripe api keys & paste in below', address: `${DASHBOARD}/apikeys` },
];

@Component({
  selector: 'app-payment-step',
  standalone: false,
  template: `
    <app-wizard-step title="Payment" flag="wizardStripe">
      @if (rehearsal) {
        <ion-item><ion-label>With the local backend no money moves, whatever keys you enter.</ion-label></ion-item>
      }
      @for (step of preparation; track step.address) {
        <ion-item>
          <ion-label>{{ step.text }}</ion-label>
          <ion-button slot="end" icon="open" [attr.aria-label]="'Open ' + step.address" (click)="device.openWindow(step.address)" />
        </ion-item>
      }
      <app-text-row label="Publishable:" placeholder="add 'pk_live_51Hx...'" [(value)]="publishableKey" />
      <app-text-row label="Secret:" type="password" placeholder="add 'sk_live_51Hx...'" [(value)]="secretKey" />
      <ion-button button fill="clear" (click)="wizard.complete('wizardStripe')"
        >Skip<ion-icon slot="end" name="arrow-forward"
      /></ion-button>
      <ion-button button [disabled]="!stripeSubmitable()" (click)="wizardStripe()"><ion-icon slot="start" name="save" />Save</ion-button>
    </app-wizard-step>
  `,
})
export class PaymentStepComponent {
  readonly device = inject(Device);
  private readonly payment = inject(PaymentService);
  private readonly ui = inject(UiFeedbackService);
  readonly wizard = inject(WizardService);
  readonly preparation = PREPARATION;
  readonly rehearsal = environment.localBackend;
  publishableKey: string | null = null;
  secretKey: string | null = null;

  stripeSubmitable(): boolean {
    return arePaymentKeys(this.publishableKey, this.secretKey);
  }

  async wizardStripe(): Promise<void> {
    const saving = this.payment.storeKeys(this.publishableKey ?? '', this.secretKey ?? '');
    if (await this.ui.report(this.ui.busyIfSlow(saving))) this.wizard.complete('wizardStripe');
  }
}
