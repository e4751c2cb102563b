/*
 * Routes to the page of subscribable groups, with ComponentModule where the pages that manage them
 * import StaffModule.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { SubscribableGroupsPage } from './subscribable-groups.page';

@NgModule({
  declarations: [SubscribableGroupsPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: SubscribableGroupsPage }])],
})
export class SubscribableGroupsPageModule {}
