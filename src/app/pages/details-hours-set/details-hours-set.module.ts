import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { DetailsHoursSetPage } from './details-hours-set.page';

@NgModule({
  declarations: [DetailsHoursSetPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: DetailsHoursSetPage }])],
})
export class DetailsHoursSetPageModule {}
