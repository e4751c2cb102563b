import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { BookableGroupsManagerCrudPage } from './bookable-groups-manager-crud.page';

@NgModule({
  declarations: [BookableGroupsManagerCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: BookableGroupsManagerCrudPage }])],
})
export class BookableGroupsManagerCrudPageModule {}
