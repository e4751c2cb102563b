import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { DataManagementComponent } from './data-management.component';
import { StaffControlsSubcontrolsPage } from './staff-controls-subcontrols.page';

@NgModule({
  declarations: [StaffControlsSubcontrolsPage, DataManagementComponent],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: StaffControlsSubcontrolsPage }])],
})
export class StaffControlsSubcontrolsPageModule {}
