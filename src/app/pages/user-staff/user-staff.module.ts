/*
 * Routes the empty path to the customer search, with the exports of StaffModule at hand for its
 * template.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { UserStaffPage } from './user-staff.page';

@NgModule({
  declarations: [UserStaffPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: UserStaffPage }])],
})
export class UserStaffPageModule {}
