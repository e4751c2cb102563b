import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { TimerManagerCrudPage } from './timer-manager-crud.page';

@NgModule({
  declarations: [TimerManagerCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: TimerManagerCrudPage }])],
})
export class TimerManagerCrudPageModule {}
