import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import { SEQUENCE_GROUP } from '../../../records/sequence-group';
import { visibleRecords } from '../../components/cards/visible-records';

/** The groups of sessions that customers choose from. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="Sequences" icon="timer" tabs [list]="groups">
      <app-card-list>
        @for (it of groups.records | inSteps; track it.id) {
          <app-record-card
            swipes
            [title]="it.name | capitals"
            [line]="it.description"
            [picture]="it.photo"
            [icon]="it.icon"
            [link]="['/sequencegroups', it.id]"
          >
            <app-swipe-option label="My runs" icon="folder" (press)="nav.navigateForward(['/mysequencecompletions/group', it.id])" />
          </app-record-card>
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class TimerGroupsPage {
  readonly nav = inject(NavController);
  readonly groups = visibleRecords(SEQUENCE_GROUP);
}
