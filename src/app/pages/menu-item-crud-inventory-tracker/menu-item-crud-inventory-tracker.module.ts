import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { MenuItemCrudInventoryTrackerPage } from './menu-item-crud-inventory-tracker.page';

@NgModule({ declarations: [MenuItemCrudInventoryTrackerPage], imports: [StaffModule] })
export class MenuItemCrudInventoryTrackerPageModule {}
