import { NgModule } from '@angular/core';

import { ComponentModule } from '../../components/component.module';
import { InvoicePage } from './invoice.page';

@NgModule({ declarations: [InvoicePage], imports: [ComponentModule] })
export class InvoicePageModule {}
