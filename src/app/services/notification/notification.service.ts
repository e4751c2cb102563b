import { inject, Injectable } from '@angular/core';

import { NOTIFICATION_PROGRAM, type NotificationProgram } from '../../../records/notification-program';
import { Database } from '../database/database.service';

/** Every notification programme, live; whether a user may see one is for the pages to ask. */
@Injectable({ providedIn: 'root' })
export class NotificationService {
  notificationTopics: NotificationProgram[] = [];
  loading = true;

  constructor() {
    inject(Database)
      .liveList<NotificationProgram>(NOTIFICATION_PROGRAM.path)
      .subscribe((programs) => {
        this.notificationTopics = programs;
        this.loading = false;
      });
  }
}
