import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { TimerCompletionsDetailPage } from './timer-completions-detail.page';

@NgModule({
  declarations: [TimerCompletionsDetailPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: TimerCompletionsDetailPage }])],
})
export class TimerCompletionsDetailPageModule {}
