import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { toMarkup } from '../../services/markdown';
import { drawAtOnce } from '../../components/rich-text/rich-text.component';
import { SubscriptionsSubscribePage } from './subscriptions-subscribe.page';

@NgModule({
  declarations: [SubscriptionsSubscribePage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: SubscriptionsSubscribePage }])],
})
export class SubscriptionsSubscribePageModule {
  constructor() {
    drawAtOnce(toMarkup);
  }
}
