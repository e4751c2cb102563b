import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { BookingsStaffPage } from './bookings-staff.page';

@NgModule({
  declarations: [BookingsStaffPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: BookingsStaffPage }])],
})
export class BookingsStaffPageModule {}
