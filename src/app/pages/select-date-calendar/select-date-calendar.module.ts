import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { SelectDateCalendarPage } from './select-date-calendar.page';

@NgModule({ declarations: [SelectDateCalendarPage], imports: [StaffModule] })
export class SelectDateCalendarPageModule {}
