import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { ContentContainerPublicationTopicsPage } from './content-container-publication-topics.page';

@NgModule({
  declarations: [ContentContainerPublicationTopicsPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: ContentContainerPublicationTopicsPage }])],
})
export class ContentContainerPublicationTopicsPageModule {}
