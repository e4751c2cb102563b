import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { CheckoutSettingsStatusCrudPage } from './checkout-settings-status-crud.page';

@NgModule({ declarations: [CheckoutSettingsStatusCrudPage], imports: [StaffModule] })
export class CheckoutSettingsStatusCrudPageModule {}
