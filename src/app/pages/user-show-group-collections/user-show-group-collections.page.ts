import { Component } from '@angular/core';

import { GROUP_COLLECTION } from '../../../records/group-collection';
import { visibleRecords } from '../../components/cards/visible-records';

@Component({
  standalone: false,
  template: `
    <app-customer-page heading="User Group" icon="contact" back="profile" [list]="collections" [none]="empty">
      <app-card-list>
        @for (collection of collections.records | inSteps; track collection.id) {
          <app-record-card [title]="collection.name | capitals" [link]="['/mygroups', collection.id]" />
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class UserShowGroupCollectionsPage {
  readonly collections = visibleRecords(GROUP_COLLECTION);
  readonly empty = '"User Group Collections" are used to organise "User Groups". You currently have no "User Group Collections".';
}
