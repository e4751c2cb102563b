import { inject, Injectable } from '@angular/core';
import { ReplaySubject } from 'rxjs';

import { completed } from '../../../records/kind';
import { FORM_SETTINGS, type FormSettings } from '../../../records/form';
import { Database } from '../database/database.service';

/** The steps of submissions and what else all forms share. */
@Injectable({ providedIn: 'root' })
export class FormService {
  private readonly database = inject(Database);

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
}
