import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { FeedbackStaffPage } from './feedback-staff.page';

@NgModule({
  declarations: [FeedbackStaffPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: FeedbackStaffPage }])],
})
export class FeedbackStaffPageModule {}
