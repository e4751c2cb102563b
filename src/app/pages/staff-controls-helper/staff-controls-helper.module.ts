import { NgModule } from '@angular/core';

import { ComponentModule } from '../../components/component.module';
import { StaffControlsHelperPage } from './staff-controls-helper.page';

@NgModule({ declarations: [StaffControlsHelperPage], imports: [ComponentModule] })
export class StaffControlsHelperPageModule {}
