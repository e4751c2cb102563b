import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { TimerGroupsPage } from './timer-groups.page';

@NgModule({
  declarations: [TimerGroupsPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: TimerGroupsPage }])],
})
export class TimerGroupsPageModule {}
