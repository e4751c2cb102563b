import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { BookableGroupsManagerPage } from './bookable-groups-manager.page';

@NgModule({
  declarations: [BookableGroupsManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: BookableGroupsManagerPage }])],
})
export class BookableGroupsManagerPageModule {}
