/*
 * Routes the empty path to the page for editing one user group, so the address is decided wherever
 * this module is mounted.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { UserStaffManageGroupsCrudPage } from './user-staff-manage-groups-crud.page';

@NgModule({
  declarations: [UserStaffManageGroupsCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: UserStaffManageGroupsCrudPage }])],
})
export class UserStaffManageGroupsCrudPageModule {}
