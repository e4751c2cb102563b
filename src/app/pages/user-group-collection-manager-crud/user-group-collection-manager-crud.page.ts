import { Component } from '@angular/core';

import { GROUP_COLLECTION } from '../../../records/group-collection';
import { recordEditor } from '../../components/record-editor/record-editor';

@Component({
  standalone: false,
  template: `
    @let collection = editor.record;
    <app-editor [editor]="editor">
      <app-section title="Group"><app-text-row label="Name" placeholder="collection" [(value)]="collection.name" /></app-section>
      <app-audience [record]="collection" for="developers"><app-none-texts [record]="collection" /></app-audience>
    </app-editor>
  `,
})
export class UserGroupCollectionManagerCrudPage {
  readonly editor = recordEditor(GROUP_COLLECTION, {
    canAdd: ({ name }) => !!name,
    prepare: (collection, act) => act === 'add' && (collection.name = (collection.name ?? '').toLowerCase()),
  });
}
