import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';

import { NOTIFICATION, type NotificationItem } from '../../../records/notification';
import { Database } from '../../services/database/database.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** What staff have written to customers: what waits for its time, and what has gone out. */
@Component({ standalone: false, templateUrl: './notification-manager.page.html' })
export class NotificationManagerPage {
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);
  /** Null until the first answer. */
  scheduledNotifications: NotificationItem[] | null = null;
  sentNotifications: NotificationItem[] | null = null;

  constructor() {
    const database = inject(Database);
    const follow = (status: NotificationItem['status'], set: (found: NotificationItem[]) => void) =>
      database
        .liveList<NotificationItem>(NOTIFICATION.path, { where: [['status', '==', status]], orderBy: ['-date'] })
        .pipe(takeUntilDestroyed())
        .subscribe(set);
    follow('scheduled', (found) => (this.scheduledNotifications = found));
    follow('sent', (found) => (this.sentNotifications = found));
  }

  async loadNotificationToEdit({ id }: NotificationItem): Promise<void> {
    if (await this.ui.confirm('Edit', 'Edit notficiation?', 'Edit')) await this.nav.navigateForward(`/${NOTIFICATION.editor}/${id}`);
  }
}
