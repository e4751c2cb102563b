import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ChartModule } from '../../components/chart/chart.module';
import { ComponentModule } from '../../components/component.module';
import { ChartPage } from './chart.page';

@NgModule({
  declarations: [ChartPage],
  imports: [ComponentModule, ChartModule, RouterModule.forChild([{ path: '', component: ChartPage }])],
})
export class ChartPageModule {}
