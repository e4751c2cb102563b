import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { PlayerComponent } from '../../components/player/player.component';
import { MediaPreviewPage } from './media-preview.page';

@NgModule({
  declarations: [MediaPreviewPage],
  imports: [ComponentModule, PlayerComponent, RouterModule.forChild([{ path: '', component: MediaPreviewPage }])],
})
export class MediaPreviewPageModule {}
