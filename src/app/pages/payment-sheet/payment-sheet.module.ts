import { NgModule } from '@angular/core';

import { ComponentModule } from '../../components/component.module';
import { PaymentSheetComponent } from './payment-sheet.component';

@NgModule({ declarations: [PaymentSheetComponent], imports: [ComponentModule], exports: [ComponentModule, PaymentSheetComponent] })
export class PaymentSheetModule {}
