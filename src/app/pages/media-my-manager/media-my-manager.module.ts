import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { MediaMyManagerPage } from './media-my-manager.page';

@NgModule({
  declarations: [MediaMyManagerPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: MediaMyManagerPage }])],
})
export class MediaMyManagerPageModule {}
