import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { DetailsLocationSetCrudPage } from './details-location-set-crud.page';

@NgModule({
  declarations: [DetailsLocationSetCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: DetailsLocationSetCrudPage }])],
})
export class DetailsLocationSetCrudPageModule {}
