import { NgModule } from '@angular/core';

import { CalendarModule } from '../../components/calendar/calendar.module';
import { ComponentModule } from '../../components/component.module';
import { SelectDateCalendarPage } from './select-date-calendar.page';

@NgModule({ declarations: [SelectDateCalendarPage], imports: [ComponentModule, CalendarModule] })
export class SelectDateCalendarPageModule {}
