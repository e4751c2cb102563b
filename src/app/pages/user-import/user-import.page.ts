import { Component, inject } from '@angular/core';

import type { ImportedUser } from '../../../records/cloud-routes';
import { isEmail } from '../../../rules/email';
import { same } from '../../../rules/same';
import { PaymentService } from '../../services/payment/payment.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** With the country's code first. */
const PHONE = /^\+?[1-9]\d{1,14}$/;

const blankImport = (): ImportedUser => ({
  email: '',
  emailVerified: false,
  phoneNumber: null,
  password: null,
  displayName: null,
  photoUrl: null,
});

/** Makes a customer's account before his first visit. Without a password he is asked to choose one when he signs in. */
@Component({
  standalone: false,
  template: `
    <app-staff-page title="Import Users" back="controls/users" help="users">
      <div class="column">
        <div class="panel">
          <app-text-row label="Email *" placeholder="email" type="email" [(value)]="user.email">
            <ion-button
              end
              slot="end"
              [icon]="showOptional ? 'eye' : 'eye-off'"
              aria-label="More fields"
              [aria-pressed]="showOptional"
              (click)="showOptional = !showOptional"
            />
          </app-text-row>
          @if (showOptional) {
            <app-text-row label="Source" placeholder="source" [(value)]="source" />
            <app-text-row label="Phone" placeholder="61412345678" type="tel" [(value)]="user.phoneNumber" />
            <app-text-row label="Display Name" placeholder="first last" [(value)]="user.displayName" />
            <app-text-row label="Custom Password" placeholder="password" type="password" [(value)]="user.password" />
          }
        </div>
        <ion-button expand="block" [disabled]="!valid" (click)="addUser()"><ion-icon slot="start" name="add" />Add User</ion-button>
      </div>
    </app-staff-page>
  `,
})
export class UserImportPage {
  private readonly payment = inject(PaymentService);
  private readonly ui = inject(UiFeedbackService);
  user = blankImport();
  source: string | null = null;
  showOptional = false;

  get valid(): boolean {
    const { email, phoneNumber } = this.user;
    return isEmail(email) && (!phoneNumber || PHONE.test(phoneNumber));
  }

  /** The form is free for the next one at once; what was refused comes back, unless somebody is typing there by then. */
  async addUser(): Promise<void> {
    const { user } = this;
    this.user = blankImport();
    const sent = { ...user, phoneNumber: user.phoneNumber || null, password: user.password || null };
    const made = await this.ui.report(this.payment.addUserPasswordUnset(sent, this.source), `${user.email} was added.`);
    if (!made && same(this.user, blankImport())) this.user = user;
  }
}
