import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { DetailsHoursPage } from './details-hours.page';

@NgModule({
  declarations: [DetailsHoursPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: DetailsHoursPage }])],
})
export class DetailsHoursPageModule {}
