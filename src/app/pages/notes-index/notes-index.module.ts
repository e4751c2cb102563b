import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { NotesIndexPage } from './notes-index.page';

@NgModule({
  declarations: [NotesIndexPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: NotesIndexPage }])],
})
export class NotesIndexPageModule {}
