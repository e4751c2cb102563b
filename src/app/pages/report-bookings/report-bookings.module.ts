import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { ReportBookingsPage } from './report-bookings.page';

@NgModule({
  declarations: [ReportBookingsPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: ReportBookingsPage }])],
})
export class ReportBookingsPageModule {}
