import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { CheckoutPosSubmitPage } from './checkout-pos-submit.page';

@NgModule({ declarations: [CheckoutPosSubmitPage], imports: [StaffModule] })
export class CheckoutPosSubmitPageModule {}
