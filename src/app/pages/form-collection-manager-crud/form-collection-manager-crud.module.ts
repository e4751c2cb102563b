import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { FormCollectionManagerCrudPage } from './form-collection-manager-crud.page';

@NgModule({
  declarations: [FormCollectionManagerCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: FormCollectionManagerCrudPage }])],
})
export class FormCollectionManagerCrudPageModule {}
