import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import { NOTIFICATION, type NotificationItem } from '../../../records/notification';
import { whileShown } from '../../components/while-shown';
import { Database } from '../../services/database/database.service';

/** One notification, for whoever has its address. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="notification" icon="notifications" back="notifications" [record]="newsItem">
      <div class="column">
        @if (newsItem; as it) {
          <ion-card class="displayItem">
            <ion-item lines="none">
              <ion-label>
                <h2 class="header">{{ it.title }}</h2>
                <p class="subheader">{{ it.description }}</p>
              </ion-label>
            </ion-item>
          </ion-card>
          @if (it.imageUrl) {
            <ion-card class="displayItem"><img alt="" class="whole" [src]="it.imageUrl" /></ion-card>
          }
        }
      </div>
    </app-customer-page>
  `,
  styles: `
    .whole {
      display: block;
      width: 100%;
    }
  `,
})
export class NotificationDetailsPage {
  /** Undefined until the first answer. */
  newsItem: NotificationItem | null | undefined;

  constructor() {
    const [database, id] = [inject(Database), inject(ActivatedRoute).snapshot.paramMap.get('nid')];
    whileShown(() => database.live<NotificationItem>(`${NOTIFICATION.path}/${id}`).subscribe((found) => (this.newsItem = found)));
  }
}
