/*
 * Routes to the form of a subscribable and declares the shops pipe beside it, since a pipe that is
 * not standalone needs a module.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { ShopsPipe } from './shops.pipe';
import { SubscribableManagerCrudPage } from './subscribable-manager-crud.page';

@NgModule({
  declarations: [SubscribableManagerCrudPage, ShopsPipe],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: SubscribableManagerCrudPage }])],
})
export class SubscribableManagerCrudPageModule {}
