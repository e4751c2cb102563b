/*
 * Declares the form editor with its object settings and property rows, and puts the page on the
 * empty child path for loading as a route.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { FormManagerCrudPage } from './form-manager-crud.page';
import { ObjectSettingsComponent, PropertyRowComponent } from './object-settings.component';

@NgModule({
  declarations: [FormManagerCrudPage, ObjectSettingsComponent, PropertyRowComponent],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: FormManagerCrudPage }])],
})
export class FormManagerCrudPageModule {}
