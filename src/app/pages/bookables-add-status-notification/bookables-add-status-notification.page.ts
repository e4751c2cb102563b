import { Component, input, linkedSignal } from '@angular/core';

import { BOOKING_NEWS, type BookingNews, defaultStatusNotifications, type StatusNotification } from '../../../records/bookable';
import { modalResult } from '../../services/overlays/modal-result';

/** What customers read when something happens to their booking. A given message is changed itself: the list behind the modal follows. */
@Component({
  standalone: false,
  template: `
    @let it = subjectStatusNotification();
    <app-modal-page title="Status Notification" [result]="result" [draft]="mode() === 'add' && it">
      <app-entry-buttons end [mode]="mode()" [deletes]="false" (add)="result.close('add', it)" (save)="result.close('edit', it)" />
      <div class="column">
        <app-section title="">
          <app-select-row label="Status" [options]="words" [value]="chosen" (valueChange)="setStatusDefault($event)" />
          <app-area-row label="Message" placeholder="message" [rows]="4" [(value)]="it.message" />
        </app-section>
      </div>
    </app-modal-page>
  `,
})
export class BookablesAddStatusNotificationPage {
  readonly mode = input<'add' | 'edit'>('add');
  readonly status = input<StatusNotification>();
  readonly result = modalResult<StatusNotification, 'add' | 'edit'>();
  readonly subjectStatusNotification = linkedSignal((): StatusNotification => this.status() ?? { status: null, message: null });
  readonly words = Object.keys(BOOKING_NEWS) as BookingNews[];
  /** Texts that were changed come back when their word is chosen again. */
  private readonly defaults = defaultStatusNotifications();
  chosen: BookingNews | null = null;

  setStatusDefault(word: BookingNews | null): void {
    const entry = this.defaults.find(({ status }) => status === word);
    if (!entry) return;
    this.chosen = word;
    this.subjectStatusNotification.set(entry);
  }
}
