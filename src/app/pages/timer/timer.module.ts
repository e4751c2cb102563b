import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { InViewDirective } from './in-view.directive';
import { RunPanelComponent } from './run-panel.component';
import { TimerPage } from './timer.page';

@NgModule({
  declarations: [TimerPage, RunPanelComponent, InViewDirective],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: TimerPage }])],
})
export class TimerPageModule {}
