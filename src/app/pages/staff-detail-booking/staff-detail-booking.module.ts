import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { StaffDetailBookingPage } from './staff-detail-booking.page';

@NgModule({
  declarations: [StaffDetailBookingPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: StaffDetailBookingPage }])],
})
export class StaffDetailBookingPageModule {}
