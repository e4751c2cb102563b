/*
 * Lets staff manage the subscribable groups through the shared record list. No rows are passed in,
 * so the list component draws them itself, and the way back leads to the subscribables.
 */
import { Component } from '@angular/core';

import { SUBSCRIBABLE_GROUP } from '../../../records/subscribable-group';
import { recordList } from '../../components/record-list/record-list';

@Component({
  standalone: false,
  template: `
    <app-record-list
      [list]="list"
      title="Subscribable Groups"
      back="subscribables/manager"
      empty='"Subscribable Groups" are used to organise "Subscribables". You currently have no "Subscribable Groups".'
    />
  `,
})
export class SubscribableGroupManagerPage {
  readonly list = recordList(SUBSCRIBABLE_GROUP, { reordered: ['Groups Reordered', 'The groups are shown in has been saved.'] });
}
