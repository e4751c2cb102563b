import { Component } from '@angular/core';

import { type UserRecord, USERS } from '../../../records/user';
import { PeriodReport } from '../../components/period-report/period-report';

/** Who has joined in a period. */
@Component({
  standalone: false,
  template: `
    @let users = report.records();
    <app-staff-page [title]="users ? 'Users (' + users.length + ')' : 'Users'" back="controls/reports">
      <app-period [report]="report" />
      @if (users) {
        <div class="column">
          <div class="panel">
            <app-long-list>
              @for (user of users | inSteps; track user.id) {
                <app-person-row [person]="user" />
              } @empty {
                <ion-item lines="none"><ion-label>No new users during this period</ion-label></ion-item>
              }
            </app-long-list>
          </div>
        </div>
      } @else if (report.fetched) {
        <app-loading />
      }
    </app-staff-page>
  `,
})
export class ReportUsersPage {
  readonly report = new PeriodReport<UserRecord>(USERS, 'signedUp', (user) => user);
}
