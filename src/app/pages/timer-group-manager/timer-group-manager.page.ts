import { Component } from '@angular/core';

import { SEQUENCE_GROUP } from '../../../records/sequence-group';
import { recordList } from '../../components/record-list/record-list';

@Component({
  standalone: false,
  template: `
    <app-record-list
      [list]="list"
      title="Sequence Groups"
      back="timer-manager"
      empty='"Sequence Groups" are used to organise "Sequences". You currently have no "Sequence Groups".'
    />
  `,
})
export class TimerGroupManagerPage {
  readonly list = recordList(SEQUENCE_GROUP, { reordered: ['Groups Reordered', 'The sequence groups are shown in has been saved.'] });
}
