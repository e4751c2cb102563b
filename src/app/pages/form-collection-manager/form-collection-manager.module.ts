import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { FormCollectionManagerPage } from './form-collection-manager.page';

@NgModule({
  declarations: [FormCollectionManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: FormCollectionManagerPage }])],
})
export class FormCollectionManagerPageModule {}
