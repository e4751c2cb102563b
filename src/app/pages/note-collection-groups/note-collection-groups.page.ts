import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';

import { NOTE_COLLECTION_GROUP } from '../../../records/note-collection-group';
import { visibleRecords } from '../../components/cards/visible-records';

/** The headings of all note collections. From here on it is either the customer's own notes, or those that staff keep for him. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="groups" icon="list-box" tabs [list]="groups">
      @let found = groups.records ?? [];
      <app-card-list #list [total]="found.length">
        @for (it of found.slice(0, list.drawn); track it.id) {
          <app-record-card [title]="it.name | capitals" [picture]="it.photo" [icon]="it.icon" [link]="[collections, it.id]" />
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class NoteCollectionGroupsPage {
  readonly groups = visibleRecords(NOTE_COLLECTION_GROUP);
  readonly collections = inject(Router).url.startsWith('/note-collection-groups-staff') ? '/notecollections' : '/mynotecollections';
}
