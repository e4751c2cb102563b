import { Component, inject } from '@angular/core';

import { FormService } from '../../services/form/form.service';

/** The steps of submissions. They change here at once, and for everybody else when they are saved. */
@Component({
  standalone: false,
  template: `
    @let settings = forms.formSettings;
    <app-staff-page title="Form Settings" help="forms">
      <ion-button end icon="save" aria-label="Save" [disabled]="!settings" (click)="forms.saveSettings()" />
      @if (settings) {
        <div class="column"><app-status-list title="Form Submission Status'" [statuses]="settings.formStatus" /></div>
      }
    </app-staff-page>
  `,
})
export class FormManagerSettingsPage {
  readonly forms = inject(FormService);
}
