import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import { AuthService } from '../../services/auth/auth.service';

/** The whole screen for an address that shows nothing, with the ways on. */
@Component({
  selector: 'app-not-found',
  standalone: false,
  host: { class: 'ion-page' },
  template: `
    <app-customer-page heading="Not Found" icon="help" forceMenu>
      <div class="column">
        <ion-card class="displayItem">
          <ion-item lines="none">
            <ion-icon slot="start" class="icon" name="help-circle" />
            <ion-label><h2 class="header">There is no such page.</h2></ion-label>
          </ion-item>
          <div class="acts">
            <ion-button class="orderbutton" expand="block" (click)="auth.makeHome()"><ion-icon slot="start" name="home" />Home</ion-button>
            @if (auth.staff) {
              <ion-button class="orderbutton" expand="block" (click)="nav.navigateForward('/controls')"
                ><ion-icon slot="start" name="settings" />Controls</ion-button
              >
            } @else if (!auth.signedIn && !auth.loadingGroups) {
              <ion-button class="orderbutton" expand="block" (click)="nav.navigateForward('/signin')"
                ><ion-icon slot="start" name="log-in" />Login</ion-button
              >
            }
          </div>
        </ion-card>
      </div>
    </app-customer-page>
  `,
})
export class NotFoundComponent {
  readonly auth = inject(AuthService);
  readonly nav = inject(NavController);
}
