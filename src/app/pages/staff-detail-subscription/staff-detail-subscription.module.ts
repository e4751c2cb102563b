import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { StaffDetailSubscriptionPage } from './staff-detail-subscription.page';

@NgModule({
  declarations: [StaffDetailSubscriptionPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: StaffDetailSubscriptionPage }])],
})
export class StaffDetailSubscriptionPageModule {}
