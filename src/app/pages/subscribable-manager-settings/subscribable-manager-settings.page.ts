/*
 * Edits one settings record and watches the webhooks of the card provider beside it. With a
 * webhook the statuses can be edited. Without one the page warns if there are no statuses, and
 * shows nothing about them if there are some. Changes stay in the record of the form until staff
 * save it.
 */
import { Component, inject } from '@angular/core';

import { SUBSCRIPTION_SETTINGS } from '../../../records/subscription';
import { PROVIDER_WEBHOOKS } from '../../../records/subscription-payment';
import { settingsEditor } from '../../components/settings-editor/settings-editor';
import { whileShown } from '../../components/while-shown';
import { Database } from '../../services/database/database.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

const ALL_PAUSE =
  'You can manually pause all subscriptions from the stripe console. If you do you can toggle all pause here to show users that their subscription is currently paused. Dont forget to turn all pause off when you restart subscriptions from the stripe console.';

/** The steps through which staff work the payments of subscriptions, and whether all subscriptions are paused. */
@Component({
  standalone: false,
  template: `
    @let it = settings.record;
    <app-staff-page title="Subscription Settings" back="controls/subscriptions" help="subscribables" [loading]="!settings.ready">
      <ion-button end icon="save" aria-label="Save" [disabled]="!settings.ready" (click)="saveSettings()" />
      <div class="column">
        @if (hooked) {
          <app-status-list title="Payment Status'" [none]="none" [warning]="warning" [statuses]="it.subscriptionPaymentStatus" />
        } @else if (!it.subscriptionPaymentStatus.length) {
          <app-section title="">
            <ion-item>
              <ion-icon slot="start" name="remove-circle" />
              <ion-label>
                {{ none }}
                <p>{{ warning }}</p>
              </ion-label>
            </ion-item>
          </app-section>
        }
        <app-section title="Settings">
          <app-toggle-row label="All Pause" [(value)]="it.allPaused">
            <ion-button end slot="end" icon="information-circle" aria-label="About all pause" (click)="explainPause()" />
          </app-toggle-row>
        </app-section>
      </div>
    </app-staff-page>
  `,
})
export class SubscribableManagerSettingsPage {
  private readonly ui = inject(UiFeedbackService);
  /**
   * The template binds to the record in here, and the page counts as loading until ready is set.
   */
  readonly settings = settingsEditor(SUBSCRIPTION_SETTINGS);
  /**
   * This text and the warning are used twice: by the status list and by the plain notice shown
   * without webhooks.
   */
  readonly none = "No Status'";
  readonly warning = 'This will cause failure. Rectify Immediately.';
  /** The card provider tells of payments; without that there is nothing to work. */
  hooked = false;

  constructor() {
    // Injected here and not in the callback below, which may run later, when inject is no longer
    // allowed.
    const database = inject(Database);
    // Set anew with each list that arrives, so removing the last webhook turns it back to false.
    // The subscription is returned to whileShown rather than kept here.
    whileShown(() => database.liveList(PROVIDER_WEBHOOKS).subscribe((hooks) => (this.hooked = hooks.length > 0)));
  }

  saveSettings(): Promise<boolean> {
    // The third text is shown between the other two: "Saved: Saved Settings: Subscribables page
    // title settings saved".
    return this.settings.save(['Saved', 'Subscribables page title settings saved', 'Saved Settings']);
  }

  /**
   * The switch only tells users of a pause; as the text says, pausing itself is done at the card
   * provider.
   */
  explainPause(): Promise<void> {
    return this.ui.presentAlert('All Pause', null, ALL_PAUSE);
  }
}
