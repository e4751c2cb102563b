import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { firstValueFrom } from 'rxjs';

import { FORM, type FormDefinition } from '../../../records/form';
import { type FormSubmission, newSubmission } from '../../../records/form-submission';
import { emptyAnswers, NO_LIMITS, opened } from '../../../rules/submissions';
import { Database } from '../../services/database/database.service';
import { FormOptionsService } from '../../services/form/form-options.service';
import { FormService } from '../../services/form/form.service';
import { SubmissionStore } from '../../services/form/submission-store.service';
import { SubmissionsService } from '../../services/form/submissions.service';
import { logged } from '../../services/logged';
import { SaveItemsService } from '../../services/saveItems/saveItems.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** How long after a submission the limits are looked up again. */
const SETTLING = 3_000;

/** A form to fill. */
@Component({ standalone: false, templateUrl: './form.page.html' })
export class FormPage {
  private readonly database = inject(Database);
  private readonly store = inject(SubmissionStore);
  private readonly submissions = inject(SubmissionsService);
  private readonly options = inject(FormOptionsService);
  private readonly ui = inject(UiFeedbackService);
  readonly forms = inject(FormService);
  readonly saved = inject(SaveItemsService);
  private readonly formId = String(inject(ActivatedRoute).snapshot.params['fid']);

  /** Undefined until the form has been read, null where there is none. */
  formSubmission: FormSubmission | null | undefined;
  reached = NO_LIMITS;
  loading = false;
  showDetail = false;
  place = 0;

  constructor() {
    void logged(this.open());
  }

  private async open(): Promise<void> {
    const stored = await firstValueFrom(this.database.live<FormDefinition>(`${FORM.path}/${this.formId}`));
    if (!stored) return void (this.formSubmission = null);
    const submission = newSubmission(opened(stored, this.formId, new Date()), this.formId);
    this.formSubmission = submission;
    if (await this.store.loadDraft(submission)) await this.ui.presentToast('Loaded saved form.', 800);
    await this.options.fill(submission.form.items, stored.items);
  }

  async ionViewWillEnter(): Promise<void> {
    this.place = 0;
    await this.checkRestrictSubmission();
  }

  private async checkRestrictSubmission(): Promise<void> {
    if (this.formSubmission) this.reached = await this.store.limitsReached(this.formSubmission);
    this.loading = false;
  }

  async staticFormSave(submission: FormSubmission): Promise<void> {
    if (await this.submissions.saveDraft(submission)) this.leadOn(submission);
  }

  async submitForm(submission: FormSubmission): Promise<void> {
    if (!(await this.submissions.submit(submission))) return;
    this.leadOn(submission);
    this.resetForm(submission);
  }

  private leadOn(submission: FormSubmission): void {
    if (!this.submissions.leadOn(submission)) this.place = 0;
  }

  private resetForm({ form }: FormSubmission): void {
    emptyAnswers(form.items);
    this.loading = true;
    setTimeout(() => void this.checkRestrictSubmission(), SETTLING);
  }
}
