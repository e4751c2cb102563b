import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { MenuItemOptionCrudPage } from './menu-item-option-crud.page';

@NgModule({
  declarations: [MenuItemOptionCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: MenuItemOptionCrudPage }])],
})
export class MenuItemOptionCrudPageModule {}
