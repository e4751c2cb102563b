import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { CheckoutSettingsAddShippingMethodCrudPage } from './checkout-settings-add-shipping-method-crud.page';

@NgModule({
  declarations: [CheckoutSettingsAddShippingMethodCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: CheckoutSettingsAddShippingMethodCrudPage }])],
})
export class CheckoutSettingsAddShippingMethodCrudPageModule {}
