import { Component, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

import { NOTE_COLLECTION, type NoteCollection } from '../../../records/note-collection';
import { type PageList, visibleRecords } from '../../components/cards/visible-records';

/** The note collections of one group, or all: those in which customers write themselves, or those in which staff write for them. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="Collections" icon="list-box" back="note-collection-groups" tabs [list]="this">
      <app-card-list>
        @for (it of records | inSteps; track it.id) {
          <app-record-card
            [swipes]="it.showAssociatedSequenceCompletionsLink"
            [title]="it.name | capitals"
            [line]="it.description"
            [picture]="it.image"
            [icon]="it.icon"
            [link]="[byStaff ? '/notes' : '/mynotes', it.id]"
          >
            <app-swipe-option
              label="Timed sessions"
              icon="timer"
              (press)="nav.navigateForward(['/mysequencecompletions/notecollection', it.id])"
            />
          </app-record-card>
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class NoteCollectionsPage implements PageList {
  readonly nav = inject(NavController);
  private readonly groupId: string | undefined = inject(ActivatedRoute).snapshot.params['ncgid'];
  readonly byStaff = inject(Router).url.startsWith('/notecollections');
  private readonly collections = visibleRecords(NOTE_COLLECTION, this.groupId ? [['groupId', '==', this.groupId]] : []);
  readonly container = this.collections.container;

  get records(): NoteCollection[] | null {
    return this.collections.records?.filter(({ staff }) => !!staff === this.byStaff) ?? null;
  }
}
