import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { OrdersStaffShippingPage } from './orders-staff-shipping.page';

@NgModule({ declarations: [OrdersStaffShippingPage], imports: [StaffModule] })
export class OrdersStaffShippingPageModule {}
