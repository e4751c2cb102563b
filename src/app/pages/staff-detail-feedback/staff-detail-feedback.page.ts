import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import { FEEDBACK, type FeedbackRecord } from '../../../records/feedback';
import { textIn } from '../../../rules/untrusted';
import { whileShown } from '../../components/while-shown';
import { Database } from '../../services/database/database.service';

/** Who sent one piece of feedback, and what he allows. */
@Component({
  standalone: false,
  template: `
    <app-staff-page title="Feedback Detail" back="feedback/manager" [missing]="record === null">
      @if (record; as it) {
        <div class="column">
          <div class="panel">
            @for (line of lines(it); track $index) {
              <ion-item
                ><ion-label>{{ line | capitals }}</ion-label></ion-item
              >
            }
          </div>
          @if (it.uid) {
            <ion-button expand="block" [routerLink]="['/controls/users', it.uid]"
              ><ion-icon slot="start" name="contact" />To User</ion-button
            >
          }
        </div>
      }
    </app-staff-page>
  `,
})
export class StaffDetailFeedbackPage {
  /** Undefined until it has been read. */
  record: FeedbackRecord | null | undefined;

  constructor() {
    const [database, id] = [inject(Database), inject(ActivatedRoute).snapshot.paramMap.get('fid')];
    whileShown(() => database.live<FeedbackRecord>(`${FEEDBACK}/${id}`).subscribe((found) => (this.record = found)));
  }

  lines({ uid, name, logsIncluded, displayConsent }: FeedbackRecord): string[] {
    return [
      ...(uid ? [`Uid : ${uid}`] : []),
      `Name : ${textIn(name) ?? ''}`,
      `Debug Logs : ${logsIncluded === true ? 'provided' : 'no logs'}`,
      `Display Consent : ${displayConsent === true ? 'provided' : 'no'}`,
    ];
  }
}
