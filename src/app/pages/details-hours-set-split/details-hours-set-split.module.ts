import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { DetailsHoursSetSplitPage } from './details-hours-set-split.page';

@NgModule({ declarations: [DetailsHoursSetSplitPage], imports: [StaffModule] })
export class DetailsHoursSetSplitPageModule {}
