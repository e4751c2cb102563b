import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { CheckoutSettingsManageDiscountCodesPage } from './checkout-settings-manage-discount-codes.page';

@NgModule({
  declarations: [CheckoutSettingsManageDiscountCodesPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: CheckoutSettingsManageDiscountCodesPage }])],
})
export class CheckoutSettingsManageDiscountCodesPageModule {}
