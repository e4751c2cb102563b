import { NgModule } from '@angular/core';

import { ComponentModule } from '../../components/component.module';
import { FormModule } from '../../components/form.module';
import { NotesIndexReorderPage } from './notes-index-reorder.page';

@NgModule({ declarations: [NotesIndexReorderPage], imports: [ComponentModule, FormModule] })
export class NotesIndexReorderPageModule {}
