import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { ReportPurchasesPage } from './report-purchases.page';

@NgModule({
  declarations: [ReportPurchasesPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: ReportPurchasesPage }])],
})
export class ReportPurchasesPageModule {}
