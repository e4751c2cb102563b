import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { FormManagerSettingsPage } from './form-manager-settings.page';

@NgModule({
  declarations: [FormManagerSettingsPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: FormManagerSettingsPage }])],
})
export class FormManagerSettingsPageModule {}
