import { Component, inject } from '@angular/core';

import { FORM_SETTINGS } from '../../../records/form';
import { settingsEditor } from '../../components/settings-editor/settings-editor';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** The steps of submissions. */
@Component({
  standalone: false,
  template: `
    <app-staff-page title="Form Settings" help="forms" [loading]="!settings.ready">
      <ion-button end icon="save" aria-label="Save" [disabled]="!settings.ready" (click)="saveSettings()" />
      <div class="column"><app-status-list title="Form Submission Status'" [statuses]="settings.record.formStatus" /></div>
    </app-staff-page>
  `,
})
export class FormManagerSettingsPage {
  private readonly ui = inject(UiFeedbackService);
  readonly settings = settingsEditor(FORM_SETTINGS);

  async saveSettings(): Promise<void> {
    if (await this.settings.save(null)) await this.ui.presentAlert('Form Settings', 'Saved', 'Applied to all devices immediately');
  }
}
