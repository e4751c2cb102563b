import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { MenusStaffPage } from './menus-staff.page';

@NgModule({
  declarations: [MenusStaffPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: MenusStaffPage }])],
})
export class MenusStaffPageModule {}
