import { Component } from '@angular/core';

import { GROUP_COLLECTION } from '../../../records/group-collection';
import { recordList } from '../../components/record-list/record-list';

@Component({
  standalone: false,
  template: '<app-record-list [list]="list" title="User Group Collections" back="usergroups/manager" />',
})
export class UserGroupCollectionManagerPage {
  readonly list = recordList(GROUP_COLLECTION, { reordered: ['Reordered Groups', 'Groups reordered.'] });
}
