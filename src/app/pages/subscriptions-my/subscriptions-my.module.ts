import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { SubscriptionsMyPage } from './subscriptions-my.page';

@NgModule({
  declarations: [SubscriptionsMyPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: SubscriptionsMyPage }])],
})
export class SubscriptionsMyPageModule {}
