import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { MenuItemManagerPage } from './menu-item-manager.page';

@NgModule({
  declarations: [MenuItemManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: MenuItemManagerPage }])],
})
export class MenuItemManagerPageModule {}
