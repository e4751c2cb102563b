/*
 * Hands the subscribable groups that visibleRecords yields to the shared group list, together with
 * their base address.
 */
import { Component } from '@angular/core';

import { SUBSCRIBABLE_GROUP } from '../../../records/subscribable-group';
import { visibleRecords } from '../../components/cards/visible-records';

@Component({
  standalone: false,
  template: `<app-group-list heading="Subscribable Groups" address="/subscribablegroups" [groups]="groups" />`,
})
export class SubscribableGroupsPage {
  readonly groups = visibleRecords(SUBSCRIBABLE_GROUP);
}
