import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import type { FormSubmission } from '../../../records/form-submission';
import type { UserRecord } from '../../../records/user';
import { SubmissionsService } from '../../services/form/submissions.service';
import { modalResult } from '../../services/overlays/modal-result';

/** Staff say for whom they have filled a form. */
@Component({
  standalone: false,
  template: `
    <app-modal-page title="Staff Pos Submit" [result]="result">
      <div class="column">
        <app-customer-search
          title="Selected Customer"
          none="no matching users found, please try again or add a new user"
          [chosen]="customer"
          (picked)="customer = $event"
        />
        <ion-button expand="block" [disabled]="!customer" (click)="submitForm(customer)"
          ><ion-icon slot="start" name="send" />Submit</ion-button
        >
      </div>
    </app-modal-page>
  `,
})
export class FormPosPage {
  private readonly submissions = inject(SubmissionsService);
  private readonly nav = inject(NavController);
  readonly formSubmission = input.required<FormSubmission>();
  readonly result = modalResult();
  customer: UserRecord | null = null;

  /** The window stays until the form is stored. */
  async submitForm(customer: UserRecord | null): Promise<void> {
    if (!customer || !(await this.submissions.enterFor(customer, this.formSubmission()))) return;
    await this.result.close('save');
    await this.nav.navigateBack('/forms');
  }
}
