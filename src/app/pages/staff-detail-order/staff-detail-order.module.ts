import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { StaffDetailOrderPage } from './staff-detail-order.page';

@NgModule({
  declarations: [StaffDetailOrderPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: StaffDetailOrderPage }])],
})
export class StaffDetailOrderPageModule {}
