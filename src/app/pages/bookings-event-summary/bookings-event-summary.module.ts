import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { BookingsEventSummaryPage } from './bookings-event-summary.page';

@NgModule({ declarations: [BookingsEventSummaryPage], imports: [StaffModule] })
export class BookingsEventSummaryPageModule {}
