import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import type { ViewDidEnter, ViewDidLeave } from '@ionic/angular';

import { isStart } from '../../../rules/home-route';
import { AuthService } from '../../services/auth/auth.service';

/**
 * Where unknown addresses end, and the way home of whoever asks for "/" or "/home". The app also stands here for a moment at its start, so the
 * page shows itself only to who stays.
 */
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
  private readonly router = inject(Router);
  stays = false;
  private waiting = 0;

  async ionViewDidEnter(): Promise<void> {
    const asked = this.router.lastSuccessfulNavigation()?.initialUrl;
    if (!this.auth.choosingHome && isStart(String(asked))) await this.auth.makeHome();
    this.waiting = window.setTimeout(() => (this.stays = true), 500);
  }

  ionViewDidLeave(): void {
    clearTimeout(this.waiting);
    this.stays = false;
  }
}
