import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { FormModule } from '../../components/form.module';
import { FeedbackCrudPage } from './feedback-crud.page';

@NgModule({
  declarations: [FeedbackCrudPage],
  imports: [ComponentModule, FormModule, RouterModule.forChild([{ path: '', component: FeedbackCrudPage }])],
})
export class FeedbackCrudPageModule {}
