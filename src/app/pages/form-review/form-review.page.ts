import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom } from 'rxjs';

import { customerFormsPath, FORM_SUBMISSION_ARCHIVE, FORM_SUBMISSIONS, type FormSubmission } from '../../../records/form-submission';
import { isSubmission, namedBy } from '../../../rules/submissions';
import { relative } from '../../../rules/time';
import { statusDesk } from '../../components/status-desk/status-desk';
import { FormService } from '../../services/form/form.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';

/** The forms that customers of a location have sent, the newest first. */
@Component({
  standalone: false,
  template: `
    <app-status-desk
      [desk]="desk"
      title="Form Submissions"
      help="forms"
      empty='Records of "Form Submissions" completed by users will appear here. You currently have no "Form Submissions" to review.'
    >
      <ion-button end icon="archive" aria-label="Archive all" (click)="archiveAll()" />
      <app-long-list [first]="12">
        @for (submission of desk.records | inSteps; track submission.id) {
          <ion-item-sliding class="panel short">
            <ion-item button lines="none" [detail]="true" (click)="seeFormDetail(submission)">
              <app-face slot="start" [photo]="submission.profileImage" />
              <ion-label>
                <h2>{{ named(submission.status, submission.name) | capitals }}</h2>
                <p>{{ named(submission.form.name) }}</p>
                <p>{{ timeSince(submission) }}</p>
              </ion-label>
            </ion-item>
            <ion-item-options side="end">
              <app-advance-option [desk]="desk" [record]="submission" />
            </ion-item-options>
          </ion-item-sliding>
        }
      </app-long-list>
    </app-status-desk>
  `,
})
export class FormReviewPage {
  private readonly forms = inject(FormService);
  private readonly details = inject(UserDetailService);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);

  readonly desk = statusDesk<FormSubmission>({
    path: FORM_SUBMISSIONS,
    customerPath: customerFormsPath,
    archive: FORM_SUBMISSION_ARCHIVE,
    orderBy: '-submissionTime',
    drawable: isSubmission,
    statuses: () => this.forms.formSettings?.formStatus,
    ready: () => firstValueFrom(this.forms.settings),
    counts: (formStatus) => ({ formStatus }),
  });

  readonly named = namedBy;

  timeSince({ submissionTime }: FormSubmission): string {
    return relative(submissionTime, new Date());
  }

  seeFormDetail(submission: FormSubmission): void {
    this.details.selectedFormSubmission = submission;
    void this.nav.navigateForward('/form-review/form-submission-detail');
  }

  async archiveAll(): Promise<void> {
    if (await this.ui.confirm('Archive all', null, 'Archive')) await this.desk.archiveListed(isSubmission);
  }
}
