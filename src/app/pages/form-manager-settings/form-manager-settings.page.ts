import { Component } from '@angular/core';

import { FORM_SETTINGS } from '../../../records/form';
import { settingsEditor } from '../../components/settings-editor/settings-editor';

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
  readonly settings = settingsEditor(FORM_SETTINGS);

  saveSettings(): Promise<boolean> {
    return this.settings.save(['Form Settings', 'Applied to all devices immediately', 'Saved']);
  }
}
