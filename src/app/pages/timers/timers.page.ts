import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

import type { RecordGroup } from '../../../records/record-group';
import { SEQUENCE } from '../../../records/sequence';
import { SEQUENCE_GROUP } from '../../../records/sequence-group';
import { visibleRecords } from '../../components/cards/visible-records';
import { whileShown } from '../../components/while-shown';
import { Database } from '../../services/database/database.service';

/** The sessions of one group, or all. Whoever knows the address of a group that is not for him sees what is in it for him. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="Sequences" icon="timer" back="sequencegroups" tabs [name]="group?.name ?? null" [list]="sequences">
      <app-card-list>
        @for (it of sequences.records | inSteps; track it.id) {
          <app-record-card
            swipes
            [title]="it.name ?? ''"
            [line]="it.type ?? null"
            [picture]="it.image"
            [icon]="it.icon"
            [link]="['/sequences', it.id]"
          >
            <app-swipe-option label="My runs" icon="folder" (press)="nav.navigateForward(['/mysequencecompletions/sequence', it.id])" />
          </app-record-card>
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class TimersPage {
  readonly nav = inject(NavController);
  private readonly groupId: string | undefined = inject(ActivatedRoute).snapshot.params['sgid'];
  readonly sequences = visibleRecords(SEQUENCE, this.groupId ? [['groupId', '==', this.groupId]] : []);
  group: RecordGroup | null = null;

  constructor() {
    const database = inject(Database);
    if (this.groupId)
      whileShown(() => database.live<RecordGroup>(`${SEQUENCE_GROUP.path}/${this.groupId}`).subscribe((group) => (this.group = group)));
  }
}
