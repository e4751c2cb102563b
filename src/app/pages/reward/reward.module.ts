import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { RewardPage } from './reward.page';
import { StampCardComponent } from './stamp-card.component';

@NgModule({
  declarations: [RewardPage, StampCardComponent],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: RewardPage }])],
})
export class RewardPageModule {}
