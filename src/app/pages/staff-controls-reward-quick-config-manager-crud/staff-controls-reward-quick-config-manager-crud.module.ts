import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { ChoiceStepComponent } from './choice-step.component';
import { StaffControlsRewardQuickConfigManagerCrudComponent } from './staff-controls-reward-quick-config-manager-crud.component';

@NgModule({ declarations: [StaffControlsRewardQuickConfigManagerCrudComponent, ChoiceStepComponent], imports: [StaffModule] })
export class StaffControlsRewardQuickConfigManagerCrudModule {}
