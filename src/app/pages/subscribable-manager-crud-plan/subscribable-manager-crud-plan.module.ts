/*
 * Declares the plan form without a route, because it is opened as a modal.
 */
import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { SubscribableManagerCrudPlanPage } from './subscribable-manager-crud-plan.page';

@NgModule({
  declarations: [SubscribableManagerCrudPlanPage],
  imports: [StaffModule],
})
export class SubscribableManagerCrudPlanPageModule {}
