import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import { USER_GROUP, type UserGroup } from '../../../records/user-group';
import { visibleRecords } from '../../components/cards/visible-records';
import { GroupsService } from '../../services/groups/groups.service';

/** The groups that customers may know of: all, or those of one collection. */
@Component({
  standalone: false,
  template: `
    @let shown = groups;
    <app-customer-page heading="Groups" icon="people" tabs [loading]="!shown">
      <app-card-list>
        @for (group of shown; track group.id) {
          @let member = memberships.checkIfUserIsInGroup(group.id!);
          <app-record-card
            [title]="group.name | capitals"
            [icon]="member ? 'checkmark-circle' : 'remove-circle'"
            [featured]="member"
            [arrow]="!!group.description"
            [link]="['/group', group.id]"
          />
        } @empty {
          <app-notice-card />
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class UserShowGroupsPage {
  readonly memberships = inject(GroupsService);
  private readonly collection = inject(ActivatedRoute).snapshot.paramMap.get('cid');
  private readonly list = visibleRecords(USER_GROUP, this.collection === null ? [] : [['collection', '==', this.collection]]);

  get groups(): UserGroup[] | undefined {
    return this.list.records?.filter(({ publiclyVisible }) => publiclyVisible);
  }
}
