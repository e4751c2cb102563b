import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { MediaMySelectorPage } from './media-my-selector.page';

@NgModule({
  declarations: [MediaMySelectorPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: MediaMySelectorPage }])],
})
export class MediaMySelectorPageModule {}
