import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { SetupAnalyticsPage } from './setup-analytics.page';

@NgModule({
  declarations: [SetupAnalyticsPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: SetupAnalyticsPage }])],
})
export class SetupAnalyticsPageModule {}
