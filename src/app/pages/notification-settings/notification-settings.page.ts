import { Component, inject } from '@angular/core';

import { NOTIFICATION_PROGRAM } from '../../../records/notification-program';
import { recordList } from '../../components/record-list/record-list';
import { NotificationService } from '../../services/notification/notification.service';

@Component({
  standalone: false,
  template: '<app-record-list [list]="list" title="Notification Groups" back="controls/marketing" />',
})
export class NotificationSettingsPage {
  private readonly notifications = inject(NotificationService);
  readonly list = recordList(NOTIFICATION_PROGRAM, {
    held: () => (this.notifications.loading ? null : this.notifications.notificationTopics),
    fixed: true,
  });
}
