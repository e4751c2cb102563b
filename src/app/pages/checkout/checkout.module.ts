import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { CartLinesComponent } from './cart-lines.component';
import { CheckoutPage } from './checkout.page';
import { OrderChoicesComponent } from './order-choices.component';
import { OrderTotalComponent } from './order-total.component';

@NgModule({
  declarations: [CheckoutPage, CartLinesComponent, OrderChoicesComponent, OrderTotalComponent],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: CheckoutPage }])],
})
export class CheckoutPageModule {}
