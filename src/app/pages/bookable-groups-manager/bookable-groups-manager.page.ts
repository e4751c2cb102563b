import { Component } from '@angular/core';

import { BOOKABLE_GROUP } from '../../../records/bookable-group';
import { recordList } from '../../components/record-list/record-list';

@Component({
  standalone: false,
  template: `
    <app-record-list
      [list]="list"
      title="Bookable Groups"
      back="bookables/manager"
      empty='"Bookable Groups" are used to organise "Bookables". You currently have no "Bookable Groups".'
    />
  `,
})
export class BookableGroupsManagerPage {
  readonly list = recordList(BOOKABLE_GROUP, {
    askEdit: 'Edit this bookable group?',
    reordered: ['Groups Reordered', 'The groups are shown in the saved order.'],
  });
}
