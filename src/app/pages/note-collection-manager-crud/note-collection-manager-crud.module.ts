import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { NoteCollectionManagerCrudPage } from './note-collection-manager-crud.page';

@NgModule({
  declarations: [NoteCollectionManagerCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: NoteCollectionManagerCrudPage }])],
})
export class NoteCollectionManagerCrudPageModule {}
