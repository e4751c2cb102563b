import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { FormCollectionsPage } from './form-collections.page';

@NgModule({
  declarations: [FormCollectionsPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: FormCollectionsPage }])],
})
export class FormCollectionsPageModule {}
