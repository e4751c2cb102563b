import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { CheckoutSettingsAddShippingMethodPage } from './checkout-settings-add-shipping-method.page';

@NgModule({
  declarations: [CheckoutSettingsAddShippingMethodPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: CheckoutSettingsAddShippingMethodPage }])],
})
export class CheckoutSettingsAddShippingMethodPageModule {}
