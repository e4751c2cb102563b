import { NgModule } from '@angular/core';

import { ComponentModule } from '../../components/component.module';
import { SubscriptionsSubscribeDeliveryPage } from './subscriptions-subscribe-delivery.page';

@NgModule({
  declarations: [SubscriptionsSubscribeDeliveryPage],
  imports: [ComponentModule],
})
export class SubscriptionsSubscribeDeliveryPageModule {}
