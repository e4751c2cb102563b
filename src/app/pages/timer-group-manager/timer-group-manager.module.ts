import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { TimerGroupManagerPage } from './timer-group-manager.page';

@NgModule({
  declarations: [TimerGroupManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: TimerGroupManagerPage }])],
})
export class TimerGroupManagerPageModule {}
