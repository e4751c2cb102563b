import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { MediaUploaderPage } from './media-uploader.page';

@NgModule({
  declarations: [MediaUploaderPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: MediaUploaderPage }])],
})
export class MediaUploaderPageModule {}
