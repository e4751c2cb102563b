import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { TimerGroupManagerCrudPage } from './timer-group-manager-crud.page';

@NgModule({
  declarations: [TimerGroupManagerCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: TimerGroupManagerCrudPage }])],
})
export class TimerGroupManagerCrudPageModule {}
