import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { TimerCompletionsPage } from './timer-completions.page';

@NgModule({
  declarations: [TimerCompletionsPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: TimerCompletionsPage }])],
})
export class TimerCompletionsPageModule {}
