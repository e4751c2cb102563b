/*
 * Puts the webhook form on an empty child path, so the route that loads this module decides its
 * address.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { StaffWebhooksCrudPage } from './staff-webhooks-crud.page';

@NgModule({
  declarations: [StaffWebhooksCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: StaffWebhooksCrudPage }])],
})
export class StaffWebhooksCrudPageModule {}
