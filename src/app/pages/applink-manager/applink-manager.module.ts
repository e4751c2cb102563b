import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { ApplinkManagerPage } from './applink-manager.page';

@NgModule({
  declarations: [ApplinkManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: ApplinkManagerPage }])],
})
export class ApplinkManagerPageModule {}
