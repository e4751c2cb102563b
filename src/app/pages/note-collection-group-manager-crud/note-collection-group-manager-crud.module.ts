import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { NoteCollectionGroupManagerCrudPage } from './note-collection-group-manager-crud.page';

@NgModule({
  declarations: [NoteCollectionGroupManagerCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: NoteCollectionGroupManagerCrudPage }])],
})
export class NoteCollectionGroupManagerCrudPageModule {}
