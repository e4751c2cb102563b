/*
 * Makes an editor for one subscribable group and leaves the whole form to the shared group editor.
 */
import { Component } from '@angular/core';

import { SUBSCRIBABLE_GROUP } from '../../../records/subscribable-group';
import { recordEditor } from '../../components/record-editor/record-editor';

@Component({ standalone: false, template: `<app-group-editor [editor]="editor" />` })
export class SubscribableGroupManagerCrudPage {
  readonly editor = recordEditor(SUBSCRIBABLE_GROUP);
}
