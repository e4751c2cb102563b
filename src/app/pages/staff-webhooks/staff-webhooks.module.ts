/*
 * Shows the list of webhooks at an empty child path, below whatever address loads the module.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { StaffWebhooksPage } from './staff-webhooks.page';

@NgModule({
  declarations: [StaffWebhooksPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: StaffWebhooksPage }])],
})
export class StaffWebhooksPageModule {}
