import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { MediaDistributionManagerPage } from './media-distribution-manager.page';

@NgModule({
  declarations: [MediaDistributionManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: MediaDistributionManagerPage }])],
})
export class MediaDistributionManagerPageModule {}
