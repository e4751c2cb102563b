import { FormModule } from '../../components/form.module';
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { SigninPage } from './signin.page';

@NgModule({
  declarations: [SigninPage],
  imports: [FormModule, ComponentModule, RouterModule.forChild([{ path: '', component: SigninPage }])],
})
export class SigninPageModule {}
