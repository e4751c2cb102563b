import { Component, inject } from '@angular/core';

import { FAILSAFE_LOCK_PATH, type FailsafeLock } from '../../../records/failsafe-lock';
import { whileShown } from '../../components/while-shown';
import { Database } from '../../services/database/database.service';

/** All that is left of the app while it is locked. */
@Component({
  standalone: false,
  template: `
    <ion-header>
      <ion-toolbar class="navbar"><ion-title>Attention</ion-title></ion-toolbar>
    </ion-header>
    <ion-content class="contentbg">
      <div class="column">
        <ion-card class="displayItem"
          ><ion-item lines="none"
            ><ion-label class="ion-text-center">{{ message }}</ion-label></ion-item
          ></ion-card
        >
      </div>
    </ion-content>
  `,
})
export class LockedOutPage {
  private readonly database = inject(Database);
  message: string | null = null;

  constructor() {
    whileShown(() => this.database.live<FailsafeLock>(FAILSAFE_LOCK_PATH).subscribe((lock) => (this.message = lock?.message ?? null)));
  }
}
