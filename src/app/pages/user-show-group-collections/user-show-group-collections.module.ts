import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { UserShowGroupCollectionsPage } from './user-show-group-collections.page';

@NgModule({
  declarations: [UserShowGroupCollectionsPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: UserShowGroupCollectionsPage }])],
})
export class UserShowGroupCollectionsPageModule {}
