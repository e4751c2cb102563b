import { Component, input } from '@angular/core';

import type { BookableGroup } from '../../../records/bookable-group';
import type { RecordGroup } from '../../../records/record-group';
import type { VisibleRecords } from '../cards/visible-records';

/** The customers' page of the headings under which staff have filed the records of a kind. */
@Component({
  selector: 'app-group-list',
  standalone: false,
  host: { class: 'ion-page' },
  template: `
    <app-customer-page icon="list-box" tabs [heading]="heading()" [list]="groups()">
      <app-card-list [display]="display()" [medium]="2">
        @for (it of groups().records | inSteps; track it.id) {
          <app-record-card
            [title]="it.name | capitals"
            [picture]="'image' in it ? it.image : it.photo"
            [icon]="it.icon"
            [link]="[address(), it.id]"
          />
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class GroupListComponent {
  readonly heading = input('groups');
  readonly groups = input.required<VisibleRecords<RecordGroup> | VisibleRecords<BookableGroup>>();
  /** Where a group is found, followed by its id. */
  readonly address = input.required<string>();
  readonly display = input<'list' | 'grid'>('list');
}
