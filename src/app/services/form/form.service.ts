import { inject, Injectable } from '@angular/core';
import { ReplaySubject } from 'rxjs';

import { completed } from '../../../records/kind';
import { FORM_SETTINGS, type FormSettings } from '../../../records/form';
import { Database } from '../database/database.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** The steps of submissions and what else all forms share. */
@Injectable({ providedIn: 'root' })
export class FormService {
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);

  /** Null until it has arrived; a deleted record leaves the last one in place. */
  formSettings: FormSettings | null = null;
  /** The same with every change, for who cannot go on without an answer. */
  readonly settings = new ReplaySubject<FormSettings | null>(1);

  constructor() {
    this.database.live<FormSettings>(FORM_SETTINGS.path).subscribe((found) => {
      this.formSettings = found ? completed(FORM_SETTINGS.blank(), found) : this.formSettings;
      this.settings.next(this.formSettings);
    });
  }

  /** Fields that are not known here stay as they are stored. */
  async saveSettings(): Promise<void> {
    if (!this.formSettings) return;
    const { formStatus, allowSave } = this.formSettings;
    const saved = await this.ui.report(this.ui.busy(this.database.merge(FORM_SETTINGS.path, { formStatus, allowSave })));
    if (saved) await this.ui.presentAlert('Form Settings', 'Saved', 'Applied to all devices immediately');
  }
}
