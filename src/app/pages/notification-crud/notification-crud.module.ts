import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ChannelsModule } from '../../components/channels/channels.component';
import { StaffModule } from '../../components/staff.module';
import { NotificationCrudPage } from './notification-crud.page';

@NgModule({
  declarations: [NotificationCrudPage],
  imports: [StaffModule, ChannelsModule, RouterModule.forChild([{ path: '', component: NotificationCrudPage }])],
})
export class NotificationCrudPageModule {}
