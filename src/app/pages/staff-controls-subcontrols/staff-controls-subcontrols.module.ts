import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { StaffControlsSubcontrolsPage } from './staff-controls-subcontrols.page';

@NgModule({
  declarations: [StaffControlsSubcontrolsPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: StaffControlsSubcontrolsPage }])],
})
export class StaffControlsSubcontrolsPageModule {}
