import { Component, inject } from '@angular/core';

import type { AudienceLists } from '../../../records/kind';
import { SUBSCRIBABLE, type Subscribable } from '../../../records/subscribable';
import { SUBSCRIBABLE_GROUP } from '../../../records/subscribable-group';
import { rate, simplePlan } from '../../../rules/subscriptions';
import { titleCase } from '../../components/pipes/capitals';
import { recordList } from '../../components/record-list/record-list';
import { GroupsService } from '../../services/groups/groups.service';
import { LocationService } from '../../services/location/location.service';

/** The memberships of the business: what each of them costs, and who may have it. */
@Component({
  standalone: false,
  template: `
    <app-record-list
      [list]="list"
      title="Subscribables"
      back="controls/subscriptions"
      empty='"Subscribables" allow users to subscribe and make recurring payments. You currently have no "Subscribables".'
    >
      @for (subscribable of list.shown | inSteps; track subscribable.id) {
        <app-record-row [list]="list" [record]="subscribable" [line]="offerOf(subscribable)">
          @if (subscribable.archived === true) {
            <s>{{ subscribable.title }}</s>
          } @else {
            {{ subscribable.title }}
          }
          <ion-button end icon="people" aria-label="Members" [routerLink]="['/usergroups/manager/members', subscribable.id]" />
        </app-record-row>
      }
    </app-record-list>
  `,
})
export class SubscribablesManagerPage {
  private readonly groups = inject(GroupsService);
  private readonly places = inject(LocationService);
  readonly list = recordList(SUBSCRIBABLE, {
    filter: { field: 'groupId', kind: SUBSCRIBABLE_GROUP, label: 'Group:', header: 'Groups', all: 'All Subscribables' },
    reordered: ['Subsrcibables Reordered', 'Reordered'],
  });

  /** "$89/month, $59/month (Students) - Brunswick" */
  offerOf(subscribable: Subscribable): string {
    const { plans, availableAt } = subscribable;
    const prices = (plans ?? [{ ...simplePlan(subscribable), requiredGroups: [], restrictedGroups: [] }])
      .filter(({ archived }) => !archived)
      .map((plan) => [rate(plan.price, plan.interval), this.audienceOf(plan)].filter(Boolean).join(' '));
    const place = this.places.locations.length > 1 && this.places.returnLocationObjectFromId(availableAt)?.name;
    return [prices.join(', '), this.audienceOf(subscribable), titleCase(place || '')].filter(Boolean).join(' - ');
  }

  /** "(Students, not Staff)"; nothing where it is for everybody. */
  private audienceOf({ requiredGroups, restrictedGroups }: Pick<AudienceLists, 'requiredGroups' | 'restrictedGroups'>): string {
    const names = (ids: string[]) => ids.map((id) => titleCase(this.groups.returnGroup(id)?.name));
    const audience = [...names(requiredGroups ?? []), ...names(restrictedGroups ?? []).map((name) => `not ${name}`)].filter(Boolean);
    return audience.length ? `(${audience.join(', ')})` : '';
  }
}
