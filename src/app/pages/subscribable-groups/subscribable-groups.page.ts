import { Component } from '@angular/core';

import { SUBSCRIBABLE_GROUP } from '../../../records/subscribable-group';
import { visibleRecords } from '../../components/cards/visible-records';

/** The groups into which staff have sorted what customers can subscribe to. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="Subscribable Groups" icon="list-box" tabs [list]="groups">
      @let found = groups.records ?? [];
      <app-card-list #list [total]="found.length">
        @for (it of found.slice(0, list.drawn); track it.id) {
          <app-record-card [title]="it.name | capitals" [picture]="it.photo" [icon]="it.icon" [link]="['/subscribablegroups', it.id]" />
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class SubscribableGroupsPage {
  readonly groups = visibleRecords(SUBSCRIBABLE_GROUP);
}
