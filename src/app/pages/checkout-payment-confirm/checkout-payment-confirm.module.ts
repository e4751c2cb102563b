import { NgModule } from '@angular/core';

import { FormModule } from '../../components/form.module';
import { PaymentSheetModule } from '../payment-sheet/payment-sheet.module';
import { CheckoutPaymentConfirmPage } from './checkout-payment-confirm.page';

@NgModule({ declarations: [CheckoutPaymentConfirmPage], imports: [FormModule, PaymentSheetModule] })
export class CheckoutPaymentConfirmPageModule {}
