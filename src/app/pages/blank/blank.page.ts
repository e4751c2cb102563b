import { Component, inject } from '@angular/core';
import type { ViewDidEnter, ViewDidLeave } from '@ionic/angular';

import { AuthService } from '../../services/auth/auth.service';

/** Where unknown addresses end. The app also stands here for a moment at its start, so the page shows itself only to who stays. */
@Component({
  standalone: false,
  template: `
    @if (stays && !auth.choosingHome) {
      <app-not-found />
    }
  `,
})
export class BlankPage implements ViewDidEnter, ViewDidLeave {
  readonly auth = inject(AuthService);
  stays = false;
  private waiting = 0;

  ionViewDidEnter(): void {
    this.waiting = window.setTimeout(() => (this.stays = true), 500);
  }

  ionViewDidLeave(): void {
    clearTimeout(this.waiting);
    this.stays = false;
  }
}
