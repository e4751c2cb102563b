import { NgModule } from '@angular/core';

import { ComponentModule } from '../../components/component.module';
import { CheckoutShippingSelectionsPage } from './checkout-shipping-selections.page';

@NgModule({ declarations: [CheckoutShippingSelectionsPage], imports: [ComponentModule] })
export class CheckoutShippingSelectionsPageModule {}
