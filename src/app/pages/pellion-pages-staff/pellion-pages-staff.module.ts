import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { PellionPagesStaffPage } from './pellion-pages-staff.page';

@NgModule({
  declarations: [PellionPagesStaffPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: PellionPagesStaffPage }])],
})
export class PellionPagesStaffPageModule {}
