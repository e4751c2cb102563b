import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { NoteCollectionGroupsPage } from './note-collection-groups.page';

@NgModule({
  declarations: [NoteCollectionGroupsPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: NoteCollectionGroupsPage }])],
})
export class NoteCollectionGroupsPageModule {}
