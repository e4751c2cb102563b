import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';

import { FORM, type FormDefinition } from '../../../records/form';
import { customerFormsPath, type FormSubmission } from '../../../records/form-submission';
import type { Query } from '../../../records/stored';
import { byIndex } from '../../../rules/by-index';
import { isSubmission } from '../../../rules/submissions';
import { type Latest, latest } from '../../components/latest/latest';
import { whileShown } from '../../components/while-shown';
import { Database } from '../../services/database/database.service';
import { SignInService } from '../../services/firebase/sign-in.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';

/** What the customer has sent or saved last: of one form, of the forms of a collection, or of all. */
@Component({
  standalone: false,
  template: `
    <app-customer-page
      heading="My Forms"
      icon="calendar"
      [back]="formId || groupId ? 'myforms' : null"
      tabs
      [loading]="!myForms"
      [optionIcon]="optionIcon"
      (optionPress)="handleOption()"
      [utilityIcon]="formId ? 'add-circle' : null"
      utilityLabel="Add"
      [utilityRoute]="returnUtilityRoute()"
    >
      <app-card-list>
        @for (it of myForms | inSteps; track it.id) {
          <app-record-card
            [title]="it.form.name | capitals"
            [icon]="it.form.icon || 'list-box'"
            [line]="it.submissionTime | when: 'picked'"
            (open)="seeFormDetail(it)"
          />
        } @empty {
          <app-notice-card message="See what you can fill in." [route]="returnUtilityRoute() ?? '/forms'" />
        }
        <app-show-more [list]="list" />
      </app-card-list>
    </app-customer-page>
  `,
})
export class FormsMyPage {
  private readonly detail = inject(UserDetailService);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);
  private readonly params = inject(ActivatedRoute).snapshot.params as { fsgid?: string; fsfid?: string };

  readonly groupId = this.params.fsgid;
  readonly formId = this.params.fsfid;
  form: FormDefinition | null = null;
  /** What the list can be narrowed to. */
  forms: FormDefinition[] | null = null;
  readonly list: Latest<FormSubmission>;

  constructor() {
    const [database, signIn] = [inject(Database), inject(SignInService)];
    const { groupId, formId } = this;
    if (formId) whileShown(() => database.live<FormDefinition>(`${FORM.path}/${formId}`).subscribe((form) => (this.form = form)));
    else if (!groupId)
      whileShown(() =>
        database.liveList<FormDefinition>(FORM.path).subscribe((forms) => (this.forms = byIndex(forms.filter(({ object }) => !object)))),
      );
    const where: Query['where'] = groupId ? [['formGroupId', '==', groupId]] : formId ? [['formId', '==', formId]] : [];
    this.list = latest<FormSubmission>(
      signIn.account.pipe(
        map((account) => account && { path: customerFormsPath(account.uid), where, orderBy: ['-submissionTime'], limit: 10 }),
      ),
      (found) => found.filter(isSubmission),
    );
  }

  get myForms(): FormSubmission[] | null {
    return this.list.records;
  }

  get optionIcon(): string | null {
    return this.form?.analysisUrls?.length ? 'flag' : this.forms && 'search';
  }

  returnUtilityRoute(): string | null {
    return this.formId ? `/forms/${this.formId}` : null;
  }

  handleOption(): Promise<void> {
    return this.formId ? this.ui.analysisLaunch(this.form?.analysisUrls ?? []) : this.filter();
  }

  filter(): Promise<void> {
    const entries = (this.forms ?? []).map(({ id, name }) => ({
      text: name ?? '',
      icon: 'play',
      run: () => this.nav.navigateForward(['/myforms/form', id]),
    }));
    return this.ui.actions('Silter', entries);
  }

  seeFormDetail(submission: FormSubmission): void {
    this.detail.selectedFormSubmission = submission;
    void this.nav.navigateForward('/myforms/form-submission-detail');
  }
}
