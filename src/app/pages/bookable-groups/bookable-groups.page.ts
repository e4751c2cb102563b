import { Component, inject } from '@angular/core';

import { BOOKABLE_GROUP } from '../../../records/bookable-group';
import { visibleRecords } from '../../components/cards/visible-records';
import { ThemeService } from '../../services/theme/theme.service';

@Component({
  standalone: false,
  template: `<app-group-list address="/groups" [groups]="groups" [display]="theme.defaults.selectbookabledisplay" />`,
})
export class BookableGroupsPage {
  readonly theme = inject(ThemeService);
  readonly groups = visibleRecords(BOOKABLE_GROUP);
}
