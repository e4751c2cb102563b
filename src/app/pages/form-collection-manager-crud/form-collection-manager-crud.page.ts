import { Component } from '@angular/core';

import { FORM_COLLECTION } from '../../../records/form-collection';
import { recordEditor } from '../../components/record-editor/record-editor';

@Component({ standalone: false, template: `<app-group-editor heading="Collection" restricts="staff" [editor]="editor" />` })
export class FormCollectionManagerCrudPage {
  readonly editor = recordEditor(FORM_COLLECTION, { title: 'Form Collections', back: 'controls' });
}
