import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { UserGroupCollectionManagerCrudPage } from './user-group-collection-manager-crud.page';

@NgModule({
  declarations: [UserGroupCollectionManagerCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: UserGroupCollectionManagerCrudPage }])],
})
export class UserGroupCollectionManagerCrudPageModule {}
