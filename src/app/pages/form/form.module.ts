import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { FillingModule } from '../../components/filling/filling.module';
import { FormPage } from './form.page';

@NgModule({ declarations: [FormPage], imports: [FillingModule, RouterModule.forChild([{ path: '', component: FormPage }])] })
export class FormPageModule {}
