import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { MediaDistributorsPage } from './media-distributors.page';

@NgModule({
  declarations: [MediaDistributorsPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: MediaDistributorsPage }])],
})
export class MediaDistributorsPageModule {}
