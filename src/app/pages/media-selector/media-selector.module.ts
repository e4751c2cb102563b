import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { MediaSelectorPage } from './media-selector.page';

@NgModule({
  declarations: [MediaSelectorPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: MediaSelectorPage }])],
})
export class MediaSelectorPageModule {}
