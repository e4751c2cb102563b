import { Component } from '@angular/core';

import { NOTE_COLLECTION_GROUP } from '../../../records/note-collection-group';
import { recordList } from '../../components/record-list/record-list';

@Component({
  standalone: false,
  template: `
    <app-record-list
      [list]="list"
      title="Note Collection Groups"
      back="note-collection-manager"
      empty='"Note Collection Groups" are used to organise "Note Collections". You currently have no "Note Collection Groups".'
    />
  `,
})
export class NoteCollectionGroupManagerPage {
  readonly list = recordList(NOTE_COLLECTION_GROUP, {
    reordered: ['Collections Reordered', 'The order collections are shown in has been saved.'],
  });
}
