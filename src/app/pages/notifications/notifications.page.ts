import { Component, inject } from '@angular/core';

import { NOTIFICATION, type NotificationItem } from '../../../records/notification';
import { isAddressedTo } from '../../../rules/inbox';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';

/** What the business has written lately, as far as it is meant for this customer. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="notifications" icon="notifications" tabs [loading]="loading">
      <app-card-list>
        @for (it of filteredNotifications; track it.id) {
          <app-record-card
            [title]="it.title ?? ''"
            [line]="it.date | when: 'short'"
            [picture]="it.imageUrl"
            [link]="['/notifications', it.id]"
          />
        } @empty {
          <app-notice-card />
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class NotificationsPage {
  private readonly auth = inject(AuthService);
  /** Null until the first answer. */
  private latest: NotificationItem[] | null = null;

  constructor() {
    const database = inject(Database);
    whileShown(() =>
      database
        .liveList<NotificationItem>(NOTIFICATION.path, { where: [['status', '==', 'sent']], orderBy: ['-date'], limit: 20 })
        .subscribe((found) => (this.latest = found)),
    );
  }

  get loading(): boolean {
    return !this.latest || this.auth.loadingGroups;
  }

  /** Asked whenever the screen is drawn: location and groups may change. */
  get filteredNotifications(): NotificationItem[] {
    const { userObject, mygroups } = this.auth;
    return (this.latest ?? []).filter((item) => isAddressedTo(item, userObject?.activeLocation ?? null, mygroups));
  }
}
