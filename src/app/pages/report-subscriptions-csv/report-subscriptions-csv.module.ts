import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { ReportSubscriptionsCsvPage } from './report-subscriptions-csv.page';

@NgModule({ declarations: [ReportSubscriptionsCsvPage], imports: [StaffModule] })
export class ReportSubscriptionsCsvPageModule {}
