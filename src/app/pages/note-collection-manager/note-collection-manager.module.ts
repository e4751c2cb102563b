import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { NoteCollectionManagerPage } from './note-collection-manager.page';

@NgModule({
  declarations: [NoteCollectionManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: NoteCollectionManagerPage }])],
})
export class NoteCollectionManagerPageModule {}
