import { Component } from '@angular/core';

import { SEQUENCE_GROUP } from '../../../records/sequence-group';
import { recordEditor } from '../../components/record-editor/record-editor';

@Component({ standalone: false, template: `<app-group-editor [editor]="editor" />` })
export class TimerGroupManagerCrudPage {
  readonly editor = recordEditor(SEQUENCE_GROUP);
}
