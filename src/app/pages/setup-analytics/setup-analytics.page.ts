import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import { ANALYTICS_PATH, type AnalyticsConfig } from '../../../records/session-log';
import { AnalyticsService } from '../../services/analytics/analytics.service';
import { Database } from '../../services/database/database.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { guardDraft } from '../../services/unsaved/unsaved.service';

/** Under which id visits on the web are counted. Once stored it stays. */
@Component({
  standalone: false,
  template: `
    <app-staff-page title="Setup Analytics" help="integrations">
      <div class="column">
        <app-section title="Google Analytics">
          <app-text-row label="Tracking Id" placeholder="add UA-12345678-1" [disabled]="analytics.gaActive" [(value)]="trackingId" />
          @if (!analytics.gaActive) {
            <ion-item>
              <ion-label color="danger">
                warning. please ensure you correctly enter your tracking id or data will not be collected correctly. see our detailed video
                lessons if you are unsure how to setup your google analytics account. please feel free to contact support with any questions
              </ion-label>
            </ion-item>
          }
        </app-section>
        @if (!analytics.gaActive) {
          <ion-button expand="block" [disabled]="!trackingId" (click)="submit()"
            ><ion-icon slot="start" name="add" />Add Tracking Id</ion-button
          >
        }
      </div>
    </app-staff-page>
  `,
})
export class SetupAnalyticsPage {
  readonly analytics = inject(AnalyticsService);
  private readonly database = inject(Database);
  private readonly nav = inject(NavController);
  private readonly ui = inject(UiFeedbackService);
  trackingId = this.analytics.trackingId;

  constructor() {
    guardDraft(() => !!this.trackingId && this.trackingId !== this.analytics.trackingId);
  }

  async submit(): Promise<void> {
    const config: AnalyticsConfig = { trackingId: this.trackingId ?? '' };
    const thanks = 'Thanks for adding google analytics to your app. Please control support should you have any issues.';
    const saving = this.ui.busy(this.database.replace(ANALYTICS_PATH, config));
    if (await this.ui.report(saving, ['Tracking Added', thanks, 'Id Added'])) await this.nav.navigateBack('/controls');
  }
}
