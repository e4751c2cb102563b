import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { DetailsLocationSetPage } from './details-location-set.page';

@NgModule({
  declarations: [DetailsLocationSetPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: DetailsLocationSetPage }])],
})
export class DetailsLocationSetPageModule {}
