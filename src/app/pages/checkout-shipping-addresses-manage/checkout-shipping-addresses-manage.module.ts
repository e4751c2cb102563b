import { FormModule } from '../../components/form.module';
import { NgModule } from '@angular/core';

import { ComponentModule } from '../../components/component.module';
import { CheckoutShippingAddressesManagePage } from './checkout-shipping-addresses-manage.page';

@NgModule({ declarations: [CheckoutShippingAddressesManagePage], imports: [FormModule, ComponentModule] })
export class CheckoutShippingAddressesManagePageModule {}
