import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { StaffDetailSubscriptionPaymentPage } from './staff-detail-subscription-payment.page';

@NgModule({
  declarations: [StaffDetailSubscriptionPaymentPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: StaffDetailSubscriptionPaymentPage }])],
})
export class StaffDetailSubscriptionPaymentPageModule {}
