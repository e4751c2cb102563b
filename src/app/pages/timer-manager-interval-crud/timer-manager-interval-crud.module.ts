import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { TimerManagerIntervalCrudPage } from './timer-manager-interval-crud.page';
import { ToggleTimesComponent } from './toggle-times.component';

@NgModule({ declarations: [TimerManagerIntervalCrudPage, ToggleTimesComponent], imports: [StaffModule] })
export class TimerManagerIntervalCrudPageModule {}
