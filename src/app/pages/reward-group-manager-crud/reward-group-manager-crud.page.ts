import { Component } from '@angular/core';

import { REWARD_PROGRAM_GROUP } from '../../../records/reward-program-group';
import { recordEditor } from '../../components/record-editor/record-editor';

@Component({ standalone: false, template: `<app-group-editor [editor]="editor" />` })
export class RewardGroupManagerCrudPage {
  readonly editor = recordEditor(REWARD_PROGRAM_GROUP, { title: 'Reward Program Groups' });
}
