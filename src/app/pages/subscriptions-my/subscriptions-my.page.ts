import { Component, inject } from '@angular/core';

import type { Subscribable } from '../../../records/subscribable';
import { subscriptionTo } from '../../../rules/subscriptions';
import { AuthService } from '../../services/auth/auth.service';
import { SubscribablesService } from '../../services/subscribables/subscribables.service';

/** What the customer is subscribed to, also what is no longer offered. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="My Subscriptions" icon="flag" tabs [loading]="service.loading || auth.loadingSubscriptions">
      <app-card-list>
        @for (it of held | inSteps; track it.id) {
          <app-record-card
            [title]="it.title | capitals"
            [picture]="it.image"
            [icon]="it.icon"
            [arrow]="false"
            [link]="['/subscriptions/unsubscribe', it.id]"
          >
            <ion-icon end slot="end" name="settings" aria-hidden="true" />
          </app-record-card>
        } @empty {
          <app-notice-card icon="remove-circle" message="See what you can join." route="/subscribables" />
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class SubscriptionsMyPage {
  readonly auth = inject(AuthService);
  readonly service = inject(SubscribablesService);

  get held(): Subscribable[] {
    return this.service.subscribables.filter(({ id }) => subscriptionTo(this.auth.mySubscriptions, id));
  }
}
