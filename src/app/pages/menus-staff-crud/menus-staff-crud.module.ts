import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { MenusStaffCrudPage } from './menus-staff-crud.page';

@NgModule({
  declarations: [MenusStaffCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: MenusStaffCrudPage }])],
})
export class MenusStaffCrudPageModule {}
