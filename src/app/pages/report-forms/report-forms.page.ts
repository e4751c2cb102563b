import { Component } from '@angular/core';

import { type ArchivedSubmission, FORM_SUBMISSION_ARCHIVE } from '../../../records/form-submission';
import { namedBy } from '../../../rules/submissions';
import { PeriodReport } from '../../components/period-report/period-report';

const row = ({ id, name, email, status, submissionTime, profileImage, form }: ArchivedSubmission) => ({
  id,
  name,
  email,
  status,
  submissionTime,
  profileImage,
  formName: form.name,
});

/** The submissions of a period that staff have worked off, at all locations. */
@Component({
  standalone: false,
  template: `
    <app-staff-page title="Forms" back="controls/reports">
      <app-period [report]="report" />
      @if (report.records(); as found) {
        <div class="column">
          <app-section [title]="'Submissions: ' + found.length">
            <app-long-list>
              @for (it of found | inSteps; track it.id) {
                <ion-item>
                  <app-face slot="start" [photo]="it.profileImage" />
                  <ion-label>
                    <h2>{{ named(it.name | capitals, it.email) }}</h2>
                    <p>{{ named(it.formName, it.status) }}</p>
                    <p>{{ it.submissionTime | when: 'sent' }}</p>
                  </ion-label>
                </ion-item>
              } @empty {
                <ion-item><ion-label>No form submissions during this period</ion-label></ion-item>
              }
            </app-long-list>
          </app-section>
        </div>
      } @else if (report.fetched) {
        <app-loading />
      }
    </app-staff-page>
  `,
})
export class ReportFormsPage {
  readonly report = new PeriodReport(FORM_SUBMISSION_ARCHIVE, 'submissionTime', row);
  readonly named = namedBy;
}
