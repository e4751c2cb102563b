import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { ReportBookingsCsvPage } from './report-bookings-csv.page';

@NgModule({ declarations: [ReportBookingsCsvPage], imports: [StaffModule] })
export class ReportBookingsCsvPageModule {}
