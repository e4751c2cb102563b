import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { RewardBadgesPage } from './reward-badges.page';

@NgModule({
  declarations: [RewardBadgesPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: RewardBadgesPage }])],
})
export class RewardBadgesPageModule {}
