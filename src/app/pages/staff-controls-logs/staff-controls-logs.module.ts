import { NgModule } from '@angular/core';

import { ComponentModule } from '../../components/component.module';
import { StaffControlsLogsPage } from './staff-controls-logs.page';

@NgModule({ declarations: [StaffControlsLogsPage], imports: [ComponentModule] })
export class StaffControlsLogsPageModule {}
