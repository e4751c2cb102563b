import { NgModule } from '@angular/core';

import { ChartComponent } from './chart.component';

/** Only for the screens that draw one. */
@NgModule({ declarations: [ChartComponent], exports: [ChartComponent] })
export class ChartModule {}
