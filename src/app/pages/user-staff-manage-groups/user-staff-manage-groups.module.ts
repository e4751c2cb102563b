/*
 * Routes the empty path to the list of user groups, and leaves the address before it to whoever
 * mounts this module.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { UserStaffManageGroupsPage } from './user-staff-manage-groups.page';

@NgModule({
  declarations: [UserStaffManageGroupsPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: UserStaffManageGroupsPage }])],
})
export class UserStaffManageGroupsPageModule {}
