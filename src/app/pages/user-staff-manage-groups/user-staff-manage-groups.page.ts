/*
 * Sets up the list of user groups and leaves the work of loading, filtering and reordering to the
 * shared recordList. The page itself holds just the settings and the text for an empty list.
 */
import { Component } from '@angular/core';

import { GROUP_COLLECTION } from '../../../records/group-collection';
import { USER_GROUP } from '../../../records/user-group';
import { recordList } from '../../components/record-list/record-list';

/** Every user group, for staff: in order, by collection, with the way to its members. */
@Component({ standalone: false, templateUrl: './user-staff-manage-groups.page.html' })
export class UserStaffManageGroupsPage {
  /**
   * The filter works on a group's collection field, which holds the id of a collection record, so
   * its choices come from GROUP_COLLECTION.
   */
  readonly list = recordList(USER_GROUP, {
    filter: {
      field: 'collection',
      kind: GROUP_COLLECTION,
      label: 'Collection:',
      header: 'User Group Collections',
      all: 'All User Groups',
    },
    reordered: ['Reordered Groups', 'Groups reordered.'],
  });
  readonly empty =
    '"User Groups" can be used to segment users. You can conduct marketing specifically to the group or make certain features only available to those within a group. For example: a user group can be set up for all users who have purchased a product and content can then be shown only to users in that group. Finally, you can then retarget all purchasers in the group with upsells via push, email or SMS. You currently have no "User Groups".';
}
