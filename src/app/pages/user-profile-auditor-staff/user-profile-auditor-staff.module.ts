import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { MembershipChipsComponent } from './membership-chips.component';
import { UserProfileAuditorStaffPage } from './user-profile-auditor-staff.page';

@NgModule({
  declarations: [UserProfileAuditorStaffPage, MembershipChipsComponent],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: UserProfileAuditorStaffPage }])],
})
export class UserProfileAuditorStaffPageModule {}
