import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { ContentContainerManagerCrudPage } from './content-container-manager-crud.page';

@NgModule({
  declarations: [ContentContainerManagerCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: ContentContainerManagerCrudPage }])],
})
export class ContentContainerManagerCrudPageModule {}
