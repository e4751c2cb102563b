import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { FormManagerCrudPage } from './form-manager-crud.page';
import { ObjectSettingsComponent, PropertyRowComponent } from './object-settings.component';

const route = { path: '', component: FormManagerCrudPage, canDeactivate: [(page: FormManagerCrudPage) => page.mayLeave()] };

@NgModule({
  declarations: [FormManagerCrudPage, ObjectSettingsComponent, PropertyRowComponent],
  imports: [StaffModule, RouterModule.forChild([route])],
})
export class FormManagerCrudPageModule {}
