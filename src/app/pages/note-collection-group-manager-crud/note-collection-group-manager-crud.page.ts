import { Component } from '@angular/core';

import { NOTE_COLLECTION_GROUP } from '../../../records/note-collection-group';
import { recordEditor } from '../../components/record-editor/record-editor';

@Component({ standalone: false, template: `<app-group-editor [editor]="editor" />` })
export class NoteCollectionGroupManagerCrudPage {
  readonly editor = recordEditor(NOTE_COLLECTION_GROUP);
}
