import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { ContentContainerIndexPage } from './content-container-index.page';

@NgModule({
  declarations: [ContentContainerIndexPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: ContentContainerIndexPage }])],
})
export class ContentContainerIndexPageModule {}
