import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { SupportStaffIndexPage } from './support-staff-index.page';

@NgModule({
  declarations: [SupportStaffIndexPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: SupportStaffIndexPage }])],
})
export class SupportStaffIndexPageModule {}
