import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { NotificationManagerPage } from './notification-manager.page';

@NgModule({
  declarations: [NotificationManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: NotificationManagerPage }])],
})
export class NotificationManagerPageModule {}
