import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { BookablesManagerPage } from './bookables-manager.page';

@NgModule({
  declarations: [BookablesManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: BookablesManagerPage }])],
})
export class BookablesManagerPageModule {}
