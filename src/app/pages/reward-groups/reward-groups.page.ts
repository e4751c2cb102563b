import { Component } from '@angular/core';

import { REWARD_PROGRAM_GROUP } from '../../../records/reward-program-group';
import { visibleRecords } from '../../components/cards/visible-records';

/** The groups into which staff have sorted the reward programmes. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="groups" icon="list-box" tabs [list]="groups">
      @let found = groups.records ?? [];
      <app-card-list #list [total]="found.length">
        @for (it of found.slice(0, list.drawn); track it.id) {
          <app-record-card [title]="it.name | capitals" [picture]="it.photo" [icon]="it.icon" [link]="['/reward-groups', it.id]" />
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class RewardGroupsPage {
  readonly groups = visibleRecords(REWARD_PROGRAM_GROUP);
}
