import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { TimerManagerPage } from './timer-manager.page';

@NgModule({
  declarations: [TimerManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: TimerManagerPage }])],
})
export class TimerManagerPageModule {}
