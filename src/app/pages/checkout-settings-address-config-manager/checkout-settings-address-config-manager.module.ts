import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { CheckoutSettingsAddressConfigManagerPage } from './checkout-settings-address-config-manager.page';

@NgModule({
  declarations: [CheckoutSettingsAddressConfigManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: CheckoutSettingsAddressConfigManagerPage }])],
})
export class CheckoutSettingsAddressConfigManagerPageModule {}
