/*
 * Gives the settings of subscriptions an empty child path, so that the page answers directly at
 * the address that loads the module.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { SubscribableManagerSettingsPage } from './subscribable-manager-settings.page';

@NgModule({
  declarations: [SubscribableManagerSettingsPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: SubscribableManagerSettingsPage }])],
})
export class SubscribableManagerSettingsPageModule {}
