import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { FormModule } from '../../components/form.module';
import { toMarkup } from '../../services/markdown';
import { drawAtOnce } from '../../components/rich-text/rich-text.component';
import { NotesCrudPage } from './notes-crud.page';

@NgModule({
  declarations: [NotesCrudPage],
  imports: [ComponentModule, FormModule, RouterModule.forChild([{ path: '', component: NotesCrudPage }])],
})
export class NotesCrudPageModule {
  constructor() {
    drawAtOnce(toMarkup);
  }
}
