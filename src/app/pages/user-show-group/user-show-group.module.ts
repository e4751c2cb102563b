import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { UserShowGroupPage } from './user-show-group.page';

@NgModule({
  declarations: [UserShowGroupPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: UserShowGroupPage }])],
})
export class UserShowGroupPageModule {}
