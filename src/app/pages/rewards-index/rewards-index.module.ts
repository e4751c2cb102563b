import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { RewardsIndexPage } from './rewards-index.page';

@NgModule({
  declarations: [RewardsIndexPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: RewardsIndexPage }])],
})
export class RewardsIndexPageModule {}
