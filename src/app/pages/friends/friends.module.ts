import { FormModule } from '../../components/form.module';
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { FriendsPage } from './friends.page';

@NgModule({
  declarations: [FriendsPage],
  imports: [FormModule, ComponentModule, RouterModule.forChild([{ path: '', component: FriendsPage }])],
})
export class FriendsPageModule {}
