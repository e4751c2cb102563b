import { NgModule } from '@angular/core';

import { BookingModule } from '../../components/booking/booking.module';
import { BookingsCalendarPage } from './bookings-calendar.page';

@NgModule({ declarations: [BookingsCalendarPage], imports: [BookingModule] })
export class BookingsCalendarPageModule {}
