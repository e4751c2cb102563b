import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { SubscriptionsManagerPage } from './subscriptions-manager.page';

@NgModule({
  declarations: [SubscriptionsManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: SubscriptionsManagerPage }])],
})
export class SubscriptionsManagerPageModule {}
