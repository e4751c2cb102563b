import { Component, inject } from '@angular/core';

import { environment } from '../../../environments/environment';
import { Device } from '../../services/device/device.service';

/** Says with what the app is made, and leads to its maker. Back buttons without a history end here, so its own would lead nowhere. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="Zuvora" icon="ribbon" forceMenu>
      <div class="column">
        <ion-card class="displayItem">
          <ion-item button lines="none" [detail]="true" (click)="openZuvora()">
            <ion-icon slot="start" class="icon" name="ribbon" />
            <ion-label>
              <h2 class="header">Built with Zuvora.</h2>
              <p class="subheader">Zuvora builds apps for businesses of every size. Press here to learn more.</p>
            </ion-label>
          </ion-item>
        </ion-card>
      </div>
    </app-customer-page>
  `,
})
export class PellionPage {
  private readonly device = inject(Device);

  openZuvora(): Promise<void> {
    const referral = `?utm_source=referral&utm_medium=app&utm_campaign=about&utm_content=${environment.zuvoId}`;
    return this.device.openWindow(environment.zuvoWebsite + referral);
  }
}
