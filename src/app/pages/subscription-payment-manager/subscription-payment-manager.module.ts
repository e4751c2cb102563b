import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { SubscriptionPaymentManagerPage } from './subscription-payment-manager.page';

@NgModule({
  declarations: [SubscriptionPaymentManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: SubscriptionPaymentManagerPage }])],
})
export class SubscriptionPaymentManagerPageModule {}
