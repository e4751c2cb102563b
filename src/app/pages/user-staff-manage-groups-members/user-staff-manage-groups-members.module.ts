/*
 * Routes the empty path to the page that lists a set of customers, and gives its template what
 * StaffModule exports.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { UserStaffManageGroupsMembersPage } from './user-staff-manage-groups-members.page';

@NgModule({
  declarations: [UserStaffManageGroupsMembersPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: UserStaffManageGroupsMembersPage }])],
})
export class UserStaffManageGroupsMembersPageModule {}
