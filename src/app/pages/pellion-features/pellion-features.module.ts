import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { PellionFeaturesPage } from './pellion-features.page';

@NgModule({
  declarations: [PellionFeaturesPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: PellionFeaturesPage }])],
})
export class PellionFeaturesPageModule {}
