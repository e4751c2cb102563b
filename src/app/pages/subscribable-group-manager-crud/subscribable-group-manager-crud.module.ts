/*
 * Gives the form for one subscribable group an empty child path; the loading route supplies the
 * rest of the address.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { SubscribableGroupManagerCrudPage } from './subscribable-group-manager-crud.page';

@NgModule({
  declarations: [SubscribableGroupManagerCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: SubscribableGroupManagerCrudPage }])],
})
export class SubscribableGroupManagerCrudPageModule {}
