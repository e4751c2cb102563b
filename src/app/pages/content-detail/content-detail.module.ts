import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { PlayerComponent } from '../../components/player/player.component';
import { toMarkup } from '../../services/markdown';
import { drawAtOnce } from '../../components/rich-text/rich-text.component';
import { ContentDetailPage } from './content-detail.page';

@NgModule({
  declarations: [ContentDetailPage],
  imports: [ComponentModule, PlayerComponent, RouterModule.forChild([{ path: '', component: ContentDetailPage }])],
})
export class ContentDetailPageModule {
  constructor() {
    drawAtOnce(toMarkup);
  }
}
