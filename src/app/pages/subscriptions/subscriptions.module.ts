import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { SubscriptionsPage } from './subscriptions.page';

@NgModule({
  declarations: [SubscriptionsPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: SubscriptionsPage }])],
})
export class SubscriptionsPageModule {}
