import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { ChartCreatorPage } from './chart-creator.page';

@NgModule({
  declarations: [ChartCreatorPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: ChartCreatorPage }])],
})
export class ChartCreatorPageModule {}
