import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { CheckoutPage } from './checkout.page';

@NgModule({ declarations: [CheckoutPage], imports: [ComponentModule, RouterModule.forChild([{ path: '', component: CheckoutPage }])] })
export class CheckoutPageModule {}
