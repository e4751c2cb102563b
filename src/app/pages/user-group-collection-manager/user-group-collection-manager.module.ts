import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { UserGroupCollectionManagerPage } from './user-group-collection-manager.page';

@NgModule({
  declarations: [UserGroupCollectionManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: UserGroupCollectionManagerPage }])],
})
export class UserGroupCollectionManagerPageModule {}
