import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { ProgramCountsComponent } from './program-counts.component';
import { RewardSettingsManagerCrudPage } from './reward-settings-manager-crud.page';

@NgModule({
  declarations: [RewardSettingsManagerCrudPage, ProgramCountsComponent],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: RewardSettingsManagerCrudPage }])],
})
export class RewardSettingsManagerCrudPageModule {}
