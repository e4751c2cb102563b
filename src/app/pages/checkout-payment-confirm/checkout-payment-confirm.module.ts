import { FormModule } from '../../components/form.module';
import { NgModule } from '@angular/core';

import { ComponentModule } from '../../components/component.module';
import { CheckoutPaymentConfirmPage } from './checkout-payment-confirm.page';

@NgModule({ declarations: [CheckoutPaymentConfirmPage], imports: [FormModule, ComponentModule] })
export class CheckoutPaymentConfirmPageModule {}
