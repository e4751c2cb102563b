import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';

import { thanksMessage } from '../../../rules/thanks';
import { AuthService } from '../../services/auth/auth.service';

/** Where a purchase, a booking, a subscription or a submission ends. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="Thanks" icon="heart" back="profile" forceMenu>
      <div class="column">
        <ion-card class="displayItem">
          <ion-item lines="none">
            <ion-label>
              <h2 class="header">Thankyou</h2>
              <p class="subheader">{{ returnMessage() }}</p>
            </ion-label>
          </ion-item>
          <div class="acts">
            <ion-button class="orderbutton" expand="block" (click)="redirectTo()">
              <ion-icon slot="start" name="arrow-dropright" />Continue
            </ion-button>
          </div>
        </ion-card>
      </div>
    </app-customer-page>
  `,
})
export class ThanksPage {
  private readonly auth = inject(AuthService);
  mode: string | null = null;
  id: string | null = null;

  constructor() {
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe((query) => {
        this.mode = query.get('mode') || this.mode;
        this.id = query.get('id') || this.id;
      });
  }

  returnMessage(): string | null {
    return thanksMessage(this.mode);
  }

  redirectTo(): Promise<void> {
    return this.auth.goHome();
  }
}
