import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { UserMyShippingAddressesPage } from './user-my-shipping-addresses.page';

@NgModule({
  declarations: [UserMyShippingAddressesPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: UserMyShippingAddressesPage }])],
})
export class UserMyShippingAddressesPageModule {}
