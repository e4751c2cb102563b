import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import type { Subscribable } from '../../../records/subscribable';
import { SUBSCRIBABLE_GROUP } from '../../../records/subscribable-group';
import { plansOpenTo, ratesOf, subscribablesOpenTo, subscriptionTo } from '../../../rules/subscriptions';
import { Container } from '../../components/cards/container';
import type { PageList } from '../../components/cards/visible-records';
import { AuthService } from '../../services/auth/auth.service';
import { SubscribablesService } from '../../services/subscribables/subscribables.service';
import { ThemeService } from '../../services/theme/theme.service';

/** What a customer can still subscribe to: all of it, or what belongs to one group. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="subscriptions" icon="flag" [back]="groupId ? 'subscribablegroups' : null" tabs [list]="this">
      <app-card-list [display]="theme.defaults.selectsubscribabledisplay">
        @for (it of records | inSteps; track it.id) {
          <app-record-card [title]="it.title | capitals" [picture]="it.image" [icon]="it.icon" [link]="['/subscriptions/subscribe', it.id]">
            <p class="price">{{ ratesFor(it) }}</p>
          </app-record-card>
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class SubscriptionsPage implements PageList {
  private readonly auth = inject(AuthService);
  private readonly service = inject(SubscribablesService);
  readonly theme = inject(ThemeService);
  readonly groupId: string | null = inject(ActivatedRoute).snapshot.params['sgid'] ?? null;
  private readonly group = new Container({ kind: SUBSCRIBABLE_GROUP, id: this.groupId });

  get records(): Subscribable[] | null {
    const { viewer, mySubscriptions, loadingSubscriptions } = this.auth;
    if (this.service.loading || loadingSubscriptions || this.group.loading) return null;
    return subscribablesOpenTo(this.service.subscribables, mySubscriptions, viewer, this.groupId);
  }

  get container(): PageList['container'] {
    const holds = this.service.subscribables.some(({ id }) => subscriptionTo(this.auth.mySubscriptions, id));
    const notice = { heading: 'None', message: holds ? 'Already subscribed to all.' : null, route: holds ? '/subscriptions' : null };
    return { name: this.group.name, notice };
  }

  ratesFor(subscribable: Subscribable): string {
    return ratesOf(subscribable, plansOpenTo(subscribable, this.auth.viewer));
  }
}
