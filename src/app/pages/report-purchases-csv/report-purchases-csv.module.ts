import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { ReportPurchasesCsvPage } from './report-purchases-csv.page';

@NgModule({ declarations: [ReportPurchasesCsvPage], imports: [StaffModule] })
export class ReportPurchasesCsvPageModule {}
