import { NgModule } from '@angular/core';

import { PaymentSheetModule } from '../payment-sheet/payment-sheet.module';
import { BookingPaymentPage } from './booking-payment.page';

@NgModule({ declarations: [BookingPaymentPage], imports: [PaymentSheetModule] })
export class BookingPaymentPageModule {}
