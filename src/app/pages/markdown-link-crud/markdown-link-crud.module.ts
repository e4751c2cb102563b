import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { MarkdownLinkCrudPage } from './markdown-link-crud.page';

@NgModule({ declarations: [MarkdownLinkCrudPage], imports: [StaffModule] })
export class MarkdownLinkCrudPageModule {}
