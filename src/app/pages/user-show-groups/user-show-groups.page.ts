import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import type { Query } from '../../../records/stored';
import { USER_GROUP } from '../../../records/user-group';
import { visibleRecords } from '../../components/cards/visible-records';
import { GroupsService } from '../../services/groups/groups.service';

const PUBLIC: NonNullable<Query['where']>[number] = ['publiclyVisible', '==', true];

/** The groups that customers may know of: all, or those of one collection. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="Groups" icon="people" [back]="collection ? 'mygroupcollections' : null" tabs [list]="groups">
      <app-card-list>
        @for (group of groups.records | inSteps; track group.id) {
          @let member = memberships.checkIfUserIsInGroup(group.id!);
          <app-record-card
            [title]="group.name | capitals"
            [icon]="member ? 'checkmark-circle' : 'remove-circle'"
            [featured]="member"
            [arrow]="!!group.description"
            [link]="['/group', group.id]"
          />
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class UserShowGroupsPage {
  readonly memberships = inject(GroupsService);
  readonly collection = inject(ActivatedRoute).snapshot.paramMap.get('cid');
  readonly groups = visibleRecords(USER_GROUP, this.collection === null ? [PUBLIC] : [PUBLIC, ['collection', '==', this.collection]]);
}
