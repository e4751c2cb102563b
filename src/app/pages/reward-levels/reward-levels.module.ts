import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { RewardLevelsPage } from './reward-levels.page';

@NgModule({
  declarations: [RewardLevelsPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: RewardLevelsPage }])],
})
export class RewardLevelsPageModule {}
