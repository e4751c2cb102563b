import { NgModule } from '@angular/core';

import { ChartModule } from '../../components/chart/chart.module';
import { ComponentModule } from '../../components/component.module';
import { TimerAnalyticsPage } from './timer-analytics.page';

@NgModule({ declarations: [TimerAnalyticsPage], imports: [ComponentModule, ChartModule] })
export class TimerAnalyticsPageModule {}
