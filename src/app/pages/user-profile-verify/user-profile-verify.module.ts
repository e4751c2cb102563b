import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { UserProfileVerifyPage } from './user-profile-verify.page';

@NgModule({
  declarations: [UserProfileVerifyPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: UserProfileVerifyPage }])],
})
export class UserProfileVerifyPageModule {}
