import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { ContentIndexPage } from './content-index.page';

@NgModule({
  declarations: [ContentIndexPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: ContentIndexPage }])],
})
export class ContentIndexPageModule {}
