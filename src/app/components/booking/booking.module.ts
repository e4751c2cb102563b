import { NgModule } from '@angular/core';

import { ComponentModule } from '../component.module';
import { BookableListComponent } from './bookable-list.component';
import { FreeTimesComponent } from './free-times.component';
import { PeriodBarComponent, WeekTitleComponent } from './period-bar.component';
import { WeekGridComponent } from './week-grid.component';

const parts = [BookableListComponent, FreeTimesComponent, PeriodBarComponent, WeekGridComponent, WeekTitleComponent];

/** What people book with, and the weeks in which they do. */
@NgModule({ declarations: parts, imports: [ComponentModule], exports: [ComponentModule, ...parts] })
export class BookingModule {}
