import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { MarkdownEditorPage } from './markdown-editor.page';

@NgModule({ declarations: [MarkdownEditorPage], imports: [StaffModule] })
export class MarkdownEditorPageModule {}
