import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { StaffDetailFeedbackPage } from './staff-detail-feedback.page';

@NgModule({
  declarations: [StaffDetailFeedbackPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: StaffDetailFeedbackPage }])],
})
export class StaffDetailFeedbackPageModule {}
