import { Component } from '@angular/core';

import { BOOKABLE } from '../../../records/bookable';
import { visibleRecords } from '../../components/cards/visible-records';

/** Everything that this customer can book. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="" icon="briefcase" tabs [list]="bookables">
      <app-bookable-list at="/bookables" [bookables]="bookables.records ?? []" />
    </app-customer-page>
  `,
})
export class BookablesPage {
  readonly bookables = visibleRecords(BOOKABLE);
}
