import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { StaffControlsPage } from './staff-controls.page';

@NgModule({
  declarations: [StaffControlsPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: StaffControlsPage }])],
})
export class StaffControlsPageModule {}
