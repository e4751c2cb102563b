import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import { BOOKABLE } from '../../../records/bookable';
import { BOOKABLE_GROUP } from '../../../records/bookable-group';
import { visibleRecords } from '../../components/cards/visible-records';

/** What belongs to one group of bookables. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="" icon="list-box" back="groups" noticeRoute="/zuvo" [list]="bookables">
      <app-bookable-list [at]="'/groups/' + groupId" [bookables]="bookables.records ?? []" />
    </app-customer-page>
  `,
})
export class BookableGroupPage {
  readonly groupId: string = inject(ActivatedRoute).snapshot.params['gid'];
  readonly bookables = visibleRecords(BOOKABLE, [['group', '==', this.groupId]], { kind: BOOKABLE_GROUP, id: this.groupId });
}
