import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { SubscribablesManagerPage } from './subscribables-manager.page';

@NgModule({
  declarations: [SubscribablesManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: SubscribablesManagerPage }])],
})
export class SubscribablesManagerPageModule {}
