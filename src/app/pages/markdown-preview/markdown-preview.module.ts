import { NgModule } from '@angular/core';

import { ComponentModule } from '../../components/component.module';
import { MarkdownPreviewPage } from './markdown-preview.page';

@NgModule({ declarations: [MarkdownPreviewPage], imports: [ComponentModule] })
export class MarkdownPreviewPageModule {}
