import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { FormReviewPage } from './form-review.page';

@NgModule({
  declarations: [FormReviewPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: FormReviewPage }])],
})
export class FormReviewPageModule {}
