import { Component } from '@angular/core';

import { BOOKABLE } from '../../../records/bookable';
import { BOOKABLE_GROUP } from '../../../records/bookable-group';
import { recordList } from '../../components/record-list/record-list';

@Component({
  standalone: false,
  template: `
    <app-record-list
      [list]="list"
      title="Bookables"
      back="controls/bookings"
      empty='"Bookables" allow customers to make various types of bookings. For example: massage appointment booked on a calendar, a ticket to an event or a boxing class booking. You currently have no "Bookables".'
    />
  `,
})
export class BookablesManagerPage {
  readonly list = recordList(BOOKABLE, {
    filter: { field: 'group', kind: BOOKABLE_GROUP, label: 'Group:', header: 'Groups', all: 'All Bookables' },
    askEdit: 'Edit this bookable?',
    askOrder: ['Save', 'Save reordered bookables?', 'Okay'],
  });
}
