import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { FormItemConfigurationsPage } from './form-item-configurations.page';

@NgModule({
  declarations: [FormItemConfigurationsPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: FormItemConfigurationsPage }])],
})
export class FormItemConfigurationsPageModule {}
