import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { MediaUploadDetailPage } from './media-upload-detail.page';

@NgModule({
  declarations: [MediaUploadDetailPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: MediaUploadDetailPage }])],
})
export class MediaUploadDetailPageModule {}
