import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { CheckoutSettingsPage } from './checkout-settings.page';

@NgModule({
  declarations: [CheckoutSettingsPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: CheckoutSettingsPage }])],
})
export class CheckoutSettingsPageModule {}
