import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { RewardLeaderboardPage } from './reward-leaderboard.page';

@NgModule({
  declarations: [RewardLeaderboardPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: RewardLeaderboardPage }])],
})
export class RewardLeaderboardPageModule {}
