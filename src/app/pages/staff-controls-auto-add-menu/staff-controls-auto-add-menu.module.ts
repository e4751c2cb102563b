import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { StaffControlsAutoAddMenuPage } from './staff-controls-auto-add-menu.page';

@NgModule({ declarations: [StaffControlsAutoAddMenuPage], imports: [StaffModule] })
export class StaffControlsAutoAddMenuPageModule {}
