import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { ContentContainerManagerPage } from './content-container-manager.page';

@NgModule({
  declarations: [ContentContainerManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: ContentContainerManagerPage }])],
})
export class ContentContainerManagerPageModule {}
