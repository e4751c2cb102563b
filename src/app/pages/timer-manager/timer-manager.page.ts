import { Component } from '@angular/core';

import { SEQUENCE } from '../../../records/sequence';
import { SEQUENCE_GROUP } from '../../../records/sequence-group';
import { recordList } from '../../components/record-list/record-list';

@Component({
  standalone: false,
  template: `
    <app-record-list
      [list]="list"
      title="Sequences"
      back="controls/tools"
      empty='"Sequences" allow users to be guided through a pre-specified series of actions. For example: an exercise timer, guided meditation routine or app tour. You currently have no "Sequences".'
    />
  `,
})
export class TimerManagerPage {
  readonly list = recordList(SEQUENCE, {
    filter: { field: 'groupId', kind: SEQUENCE_GROUP, label: 'Group:', header: 'Groups', all: 'All Sequences' },
    askEdit: 'Edit this sequence?',
    askOrder: ['Save', 'Save reordered sequences?', 'Okay'],
  });
}
