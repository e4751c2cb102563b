import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { MenuItemCrudAdaptiveShippingPage } from './menu-item-crud-adaptive-shipping.page';

@NgModule({ declarations: [MenuItemCrudAdaptiveShippingPage], imports: [StaffModule] })
export class MenuItemCrudAdaptiveShippingPageModule {}
