import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { ReportUsersPage } from './report-users.page';

@NgModule({
  declarations: [ReportUsersPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: ReportUsersPage }])],
})
export class ReportUsersPageModule {}
