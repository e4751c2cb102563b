import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { RewardGroupManagerPage } from './reward-group-manager.page';

@NgModule({
  declarations: [RewardGroupManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: RewardGroupManagerPage }])],
})
export class RewardGroupManagerPageModule {}
