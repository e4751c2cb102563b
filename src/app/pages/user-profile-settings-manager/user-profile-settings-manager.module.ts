import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { UserProfileSettingsManagerPage } from './user-profile-settings-manager.page';

@NgModule({
  declarations: [UserProfileSettingsManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: UserProfileSettingsManagerPage }])],
})
export class UserProfileSettingsManagerPageModule {}
