import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { MediaDistributionManagerCrudPage } from './media-distribution-manager-crud.page';

@NgModule({
  declarations: [MediaDistributionManagerCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: MediaDistributionManagerCrudPage }])],
})
export class MediaDistributionManagerCrudPageModule {}
