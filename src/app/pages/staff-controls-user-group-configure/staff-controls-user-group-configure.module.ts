import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { StaffControlsUserGroupConfigurePage } from './staff-controls-user-group-configure.page';

@NgModule({ declarations: [StaffControlsUserGroupConfigurePage], imports: [StaffModule] })
export class StaffControlsUserGroupConfigurePageModule {}
