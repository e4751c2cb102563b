import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { CheckoutSettingsManageDiscountCodesCrudPage } from './checkout-settings-manage-discount-codes-crud.page';

@NgModule({
  declarations: [CheckoutSettingsManageDiscountCodesCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: CheckoutSettingsManageDiscountCodesCrudPage }])],
})
export class CheckoutSettingsManageDiscountCodesCrudPageModule {}
