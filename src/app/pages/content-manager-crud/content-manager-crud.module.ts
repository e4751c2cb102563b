import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { ContentManagerCrudPage } from './content-manager-crud.page';

@NgModule({
  declarations: [ContentManagerCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: ContentManagerCrudPage }])],
})
export class ContentManagerCrudPageModule {}
