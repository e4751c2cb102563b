import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import { type RewardLog, rewardLogsPath } from '../../../records/reward-program';
import { whileShown } from '../../components/while-shown';
import { Database } from '../../services/database/database.service';

/** How staff have corrected what one customer holds of a programme. */
@Component({
  standalone: false,
  template: `
    <app-staff-page title="Adjustment Logs" [loading]="!logs">
      <div class="column">
        <div class="panel">
          <app-long-list>
            @for (log of logs | inSteps; track log.id) {
              <ion-item>
                <ion-label>
                  <h2>Amount: {{ log.amount }}</h2>
                  <p>time: {{ log.time | when: 'short' }}</p>
                </ion-label>
              </ion-item>
            } @empty {
              <ion-item><ion-label>None</ion-label></ion-item>
            }
          </app-long-list>
        </div>
      </div>
    </app-staff-page>
  `,
})
export class UserStaffDetailRewardLogsPage {
  private readonly database = inject(Database);
  private readonly params = inject(ActivatedRoute).snapshot.params;
  logs: RewardLog[] | null = null;

  constructor() {
    const { uid, rpid } = this.params;
    whileShown(() =>
      this.database.liveList<RewardLog>(rewardLogsPath(uid), { where: [['program', '==', rpid]] }).subscribe((logs) => (this.logs = logs)),
    );
  }
}
