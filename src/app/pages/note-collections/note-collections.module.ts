import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { NoteCollectionsPage } from './note-collections.page';

@NgModule({
  declarations: [NoteCollectionsPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: NoteCollectionsPage }])],
})
export class NoteCollectionsPageModule {}
