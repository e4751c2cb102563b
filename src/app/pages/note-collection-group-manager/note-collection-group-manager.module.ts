import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { NoteCollectionGroupManagerPage } from './note-collection-group-manager.page';

@NgModule({
  declarations: [NoteCollectionGroupManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: NoteCollectionGroupManagerPage }])],
})
export class NoteCollectionGroupManagerPageModule {}
