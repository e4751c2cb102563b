import { Component, inject } from '@angular/core';
import type { ViewDidEnter, ViewDidLeave } from '@ionic/angular';
import { NavController } from '@ionic/angular/nav-controller';

import { AuthService } from '../../services/auth/auth.service';

/** Where unknown addresses end. The app also stands here for a moment at its start, so the page shows itself only to who stays. */
@Component({
  standalone: false,
  template: `
    @if (stays && !auth.choosingHome) {
      <app-customer-page heading="Not Found" icon="help" forceMenu>
        <div class="column">
          <ion-card class="displayItem">
            <ion-item lines="none">
              <ion-icon slot="start" class="icon" name="help-circle" />
              <ion-label><h2 class="header">There is no such page.</h2></ion-label>
            </ion-item>
            <div class="acts">
              <ion-button class="orderbutton" expand="block" (click)="home()"><ion-icon slot="start" name="home" />Home</ion-button>
              @if (auth.staff) {
                <ion-button class="orderbutton" expand="block" (click)="staff()"
                  ><ion-icon slot="start" name="settings" />Controls</ion-button
                >
              }
            </div>
          </ion-card>
        </div>
      </app-customer-page>
    }
  `,
})
export class BlankPage implements ViewDidEnter, ViewDidLeave {
  readonly auth = inject(AuthService);
  private readonly nav = inject(NavController);
  stays = false;
  private waiting = 0;

  ionViewDidEnter(): void {
    this.waiting = window.setTimeout(() => (this.stays = true), 500);
  }

  ionViewDidLeave(): void {
    clearTimeout(this.waiting);
    this.stays = false;
  }

  home(): void {
    void this.auth.makeHome();
  }

  staff(): void {
    void this.nav.navigateForward('/controls');
  }
}
