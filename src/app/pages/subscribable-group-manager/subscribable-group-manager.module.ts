/*
 * Gives the staff list of subscribable groups an empty child path, with the shared staff
 * components at hand for its template.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { SubscribableGroupManagerPage } from './subscribable-group-manager.page';

@NgModule({
  declarations: [SubscribableGroupManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: SubscribableGroupManagerPage }])],
})
export class SubscribableGroupManagerPageModule {}
