import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { NotificationSubscribePage } from './notification-subscribe.page';

@NgModule({
  declarations: [NotificationSubscribePage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: NotificationSubscribePage }])],
})
export class NotificationSubscribePageModule {}
