import { Component } from '@angular/core';

import { BOOKABLE_GROUP } from '../../../records/bookable-group';
import { recordEditor } from '../../components/record-editor/record-editor';

@Component({ standalone: false, template: `<app-group-editor [editor]="editor" />` })
export class BookableGroupsManagerCrudPage {
  readonly editor = recordEditor(BOOKABLE_GROUP, {
    ask: { edit: 'Edit this bookable group?', delete: 'Delete this bookable group?' },
    canAdd: ({ name }) => !!name,
    prepare: (group, act) => act === 'add' && (group.name = group.name?.toLowerCase() ?? null),
  });
}
