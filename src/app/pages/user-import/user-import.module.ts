import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { UserImportPage } from './user-import.page';

@NgModule({
  declarations: [UserImportPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: UserImportPage }])],
})
export class UserImportPageModule {}
