import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { RewardRulesComponent } from './reward-rules.component';
import { StaffControlsRewardQuickConfigManagerComponent } from './staff-controls-reward-quick-config-manager.component';

@NgModule({ declarations: [StaffControlsRewardQuickConfigManagerComponent, RewardRulesComponent], imports: [StaffModule] })
export class StaffControlsRewardQuickConfigManagerModule {}
