import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { OrdersCustomerPage } from './orders-customer.page';

@NgModule({
  declarations: [OrdersCustomerPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: OrdersCustomerPage }])],
})
export class OrdersCustomerPageModule {}
