import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { BookablesManagerCrudPage } from './bookables-manager-crud.page';

@NgModule({
  declarations: [BookablesManagerCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: BookablesManagerCrudPage }])],
})
export class BookablesManagerCrudPageModule {}
