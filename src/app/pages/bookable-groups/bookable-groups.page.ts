import { Component, inject } from '@angular/core';

import { BOOKABLE_GROUP } from '../../../records/bookable-group';
import { visibleRecords } from '../../components/cards/visible-records';
import { ThemeService } from '../../services/theme/theme.service';

/** The groups into which staff have sorted what can be booked. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="Groups" icon="list-box" tabs [list]="groups">
      @let found = groups.records ?? [];
      <app-card-list #list [display]="theme.defaults.selectbookabledisplay" [medium]="2" [total]="found.length">
        @for (it of found.slice(0, list.drawn); track it.id) {
          <app-record-card [title]="it.name | capitals" [picture]="it.image" [icon]="it.icon" [link]="['/groups', it.id]" />
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class BookableGroupsPage {
  readonly theme = inject(ThemeService);
  readonly groups = visibleRecords(BOOKABLE_GROUP);
}
