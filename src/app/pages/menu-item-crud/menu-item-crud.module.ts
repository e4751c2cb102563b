import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { MenuItemCrudPage } from './menu-item-crud.page';

@NgModule({
  declarations: [MenuItemCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: MenuItemCrudPage }])],
})
export class MenuItemCrudPageModule {}
