import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { RewardGroupManagerCrudPage } from './reward-group-manager-crud.page';

@NgModule({
  declarations: [RewardGroupManagerCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: RewardGroupManagerCrudPage }])],
})
export class RewardGroupManagerCrudPageModule {}
