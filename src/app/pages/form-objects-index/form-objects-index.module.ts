import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { FormObjectsIndexPage } from './form-objects-index.page';

@NgModule({
  declarations: [FormObjectsIndexPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: FormObjectsIndexPage }])],
})
export class FormObjectsIndexPageModule {}
