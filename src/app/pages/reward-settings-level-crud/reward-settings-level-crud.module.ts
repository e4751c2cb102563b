import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { RewardSettingsLevelCrudPage } from './reward-settings-level-crud.page';

@NgModule({ declarations: [RewardSettingsLevelCrudPage], imports: [StaffModule] })
export class RewardSettingsLevelCrudPageModule {}
