/*
 * Declares the explanation page and puts it on the empty child path, so that the module can be
 * loaded as a route.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { FormItemExplanationPage } from './form-item-explanation.page';

@NgModule({
  declarations: [FormItemExplanationPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: FormItemExplanationPage }])],
})
export class FormItemExplanationPageModule {}
