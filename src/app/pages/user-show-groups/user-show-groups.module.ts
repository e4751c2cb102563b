import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { UserShowGroupsPage } from './user-show-groups.page';

@NgModule({
  declarations: [UserShowGroupsPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: UserShowGroupsPage }])],
})
export class UserShowGroupsPageModule {}
