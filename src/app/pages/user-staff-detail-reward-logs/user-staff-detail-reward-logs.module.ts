import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { UserStaffDetailRewardLogsPage } from './user-staff-detail-reward-logs.page';

@NgModule({
  declarations: [UserStaffDetailRewardLogsPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: UserStaffDetailRewardLogsPage }])],
})
export class UserStaffDetailRewardLogsPageModule {}
