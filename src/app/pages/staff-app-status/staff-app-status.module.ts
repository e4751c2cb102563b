import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { StaffAppStatusPage } from './staff-app-status.page';

@NgModule({
  declarations: [StaffAppStatusPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: StaffAppStatusPage }])],
})
export class StaffAppStatusPageModule {}
