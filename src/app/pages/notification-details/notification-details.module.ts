import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { NotificationDetailsPage } from './notification-details.page';

@NgModule({
  declarations: [NotificationDetailsPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: NotificationDetailsPage }])],
})
export class NotificationDetailsPageModule {}
