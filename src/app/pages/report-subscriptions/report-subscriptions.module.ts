import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { ReportSubscriptionsPage } from './report-subscriptions.page';

@NgModule({
  declarations: [ReportSubscriptionsPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: ReportSubscriptionsPage }])],
})
export class ReportSubscriptionsPageModule {}
