import { NgModule } from '@angular/core';

import { ComponentModule } from '../component.module';
import { PeriodBarComponent } from './period-bar.component';
import { WeekGridComponent } from './week-grid.component';

const parts = [PeriodBarComponent, WeekGridComponent];

/** Weeks and months, for screens that show times. */
@NgModule({ declarations: parts, imports: [ComponentModule], exports: parts })
export class CalendarModule {}
