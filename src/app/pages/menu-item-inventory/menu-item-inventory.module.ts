import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { MenuItemInventoryPage } from './menu-item-inventory.page';

@NgModule({
  declarations: [MenuItemInventoryPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: MenuItemInventoryPage }])],
})
export class MenuItemInventoryPageModule {}
