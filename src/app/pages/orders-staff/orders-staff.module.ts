import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { OrdersStaffPage } from './orders-staff.page';

@NgModule({ declarations: [OrdersStaffPage], imports: [StaffModule, RouterModule.forChild([{ path: '', component: OrdersStaffPage }])] })
export class OrdersStaffPageModule {}
