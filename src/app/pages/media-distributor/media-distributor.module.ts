import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { MediaDistributorPage } from './media-distributor.page';

@NgModule({
  declarations: [MediaDistributorPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: MediaDistributorPage }])],
})
export class MediaDistributorPageModule {}
