import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { ContentManagerPage } from './content-manager.page';

@NgModule({
  declarations: [ContentManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: ContentManagerPage }])],
})
export class ContentManagerPageModule {}
