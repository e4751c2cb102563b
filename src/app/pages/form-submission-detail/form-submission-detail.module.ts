import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { FormSubmissionDetailPage } from './form-submission-detail.page';

@NgModule({
  declarations: [FormSubmissionDetailPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: FormSubmissionDetailPage }])],
})
export class FormSubmissionDetailPageModule {}
