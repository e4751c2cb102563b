import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { NotificationSettingsCrudPage } from './notification-settings-crud.page';

@NgModule({
  declarations: [NotificationSettingsCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: NotificationSettingsCrudPage }])],
})
export class NotificationSettingsCrudPageModule {}
