import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { SubscriptionsUnsubscribePage } from './subscriptions-unsubscribe.page';

@NgModule({
  declarations: [SubscriptionsUnsubscribePage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: SubscriptionsUnsubscribePage }])],
})
export class SubscriptionsUnsubscribePageModule {}
