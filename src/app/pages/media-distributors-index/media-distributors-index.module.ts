import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { MediaDistributorsIndexPage } from './media-distributors-index.page';

@NgModule({
  declarations: [MediaDistributorsIndexPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: MediaDistributorsIndexPage }])],
})
export class MediaDistributorsIndexPageModule {}
