import { Component } from '@angular/core';

import { NOTE_COLLECTION } from '../../../records/note-collection';
import { NOTE_COLLECTION_GROUP } from '../../../records/note-collection-group';
import { recordList } from '../../components/record-list/record-list';

@Component({
  standalone: false,
  template: `
    <app-record-list
      [list]="list"
      title="Note Collections"
      back="controls/tools"
      empty='"Note Collections" allow users and staff to save data to a collection associated with a user. For example: user idea boards, a goal planner or diet plans. You currently have no "Note Collections".'
    >
      @for (collection of list.shown | inSteps; track collection.id) {
        <app-record-row [list]="list" [record]="collection">{{ collection.name }}</app-record-row>
      }
    </app-record-list>
  `,
})
export class NoteCollectionManagerPage {
  readonly list = recordList(NOTE_COLLECTION, {
    filter: { field: 'groupId', kind: NOTE_COLLECTION_GROUP, label: 'Group:', header: 'Groups', all: 'All Note Collections' },
    reordered: ['Reordered Container', 'Containers reordered.'],
  });
}
