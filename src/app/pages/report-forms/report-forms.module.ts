import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { ReportFormsPage } from './report-forms.page';

@NgModule({
  declarations: [ReportFormsPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: ReportFormsPage }])],
})
export class ReportFormsPageModule {}
