import { Component, inject } from '@angular/core';
import { of, switchMap } from 'rxjs';

import { customerFeedbackPath, type FeedbackRecord } from '../../../records/feedback';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';

/** What the customer has told the business so far. */
@Component({
  standalone: false,
  template: `
    <app-customer-page
      heading="feedback"
      icon="star"
      tabs
      [loading]="!records"
      utilityIcon="add-circle"
      utilityLabel="Add"
      utilityRoute="/feedback/add"
    >
      <app-card-list>
        @for (it of records | inSteps; track it.id) {
          <ion-card class="displayItem">
            <ion-item lines="none">
              <app-face slot="start" [photo]="it.photoUrl" />
              <ion-label>
                <h2 class="header">{{ it.name | capitals }}</h2>
                <p class="subheader written"><app-written [text]="it.feedback" /></p>
              </ion-label>
            </ion-item>
          </ion-card>
        } @empty {
          <app-notice-card message="Tell us what you think." route="/feedback/add" />
        }
      </app-card-list>
    </app-customer-page>
  `,
  styles: `
    .written {
      white-space: pre-wrap;
    }
  `,
})
export class FeedbackPage {
  /** Null until the first answer. */
  records: FeedbackRecord[] | null = null;

  constructor() {
    const [database, { account }] = [inject(Database), inject(AuthService)];
    whileShown(() =>
      account
        .pipe(switchMap((uid) => (uid ? database.liveList<FeedbackRecord>(customerFeedbackPath(uid)) : of([]))))
        .subscribe((found) => (this.records = found)),
    );
  }
}
