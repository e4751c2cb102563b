import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { StaffControlsRewardQuickConfigManagerComponent } from './staff-controls-reward-quick-config-manager.component';

@NgModule({ declarations: [StaffControlsRewardQuickConfigManagerComponent], imports: [StaffModule] })
export class StaffControlsRewardQuickConfigManagerModule {}
