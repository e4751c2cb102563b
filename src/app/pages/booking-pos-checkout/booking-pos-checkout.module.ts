import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { BookingPosCheckoutPage } from './booking-pos-checkout.page';

@NgModule({ declarations: [BookingPosCheckoutPage], imports: [StaffModule] })
export class BookingPosCheckoutPageModule {}
