import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { RewardSettingsPage } from './reward-settings.page';

@NgModule({
  declarations: [RewardSettingsPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: RewardSettingsPage }])],
})
export class RewardSettingsPageModule {}
