import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { RewardGroupsPage } from './reward-groups.page';

@NgModule({
  declarations: [RewardGroupsPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: RewardGroupsPage }])],
})
export class RewardGroupsPageModule {}
