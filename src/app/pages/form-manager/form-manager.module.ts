import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { FormManagerPage } from './form-manager.page';

@NgModule({
  declarations: [FormManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: FormManagerPage }])],
})
export class FormManagerPageModule {}
