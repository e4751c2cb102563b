import { Component, inject } from '@angular/core';
import { of } from 'rxjs';

import { NOTIFICATION, type NotificationItem } from '../../../records/notification';
import { isAddressedTo } from '../../../rules/inbox';
import { latest } from '../../components/latest/latest';
import { AuthService } from '../../services/auth/auth.service';

/** What the business has written lately, as far as it is meant for this customer. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="notifications" icon="notifications" tabs [loading]="loading">
      <app-card-list>
        @for (it of filteredNotifications | inSteps; track it.id) {
          <app-record-card
            [title]="it.title ?? ''"
            [line]="it.date | when: 'short'"
            [picture]="it.imageUrl"
            [link]="['/notifications', it.id]"
          />
        } @empty {
          <app-notice-card message="Choose what you want to hear about." route="/mynotifications" />
        }
        <app-show-more [list]="latest" />
      </app-card-list>
    </app-customer-page>
  `,
})
export class NotificationsPage {
  private readonly auth = inject(AuthService);
  readonly latest = latest<NotificationItem>(
    of({ path: NOTIFICATION.path, where: [['status', '==', 'sent']], orderBy: ['-date'], limit: 20 }),
  );

  get loading(): boolean {
    return !this.latest.records || this.auth.loadingGroups;
  }

  /** Asked whenever the screen is drawn: location and groups may change. */
  get filteredNotifications(): NotificationItem[] {
    const { userObject, mygroups } = this.auth;
    return (this.latest.records ?? []).filter((item) => isAddressedTo(item, userObject?.activeLocation ?? null, mygroups));
  }
}
