import { NgModule } from '@angular/core';

import { BookingModule } from '../../components/booking/booking.module';
import { SelectDateCalendarPage } from './select-date-calendar.page';

@NgModule({ declarations: [SelectDateCalendarPage], imports: [BookingModule] })
export class SelectDateCalendarPageModule {}
