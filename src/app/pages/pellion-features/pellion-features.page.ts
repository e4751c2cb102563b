import { Component, inject } from '@angular/core';

import { FEATURES } from '../../../records/features';
import { StaffDisplayService } from '../../services/staffDisplay/staffDisplay.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

const ICONS: Record<(typeof FEATURES)[number], string> = {
  store: 'basket',
  bookings: 'calendar',
  content: 'filing',
  subscriptions: 'leaf',
  rewards: 'trophy',
  sequences: 'timer',
  feedback: 'star',
  support: 'chatbubbles',
  notes: 'list-box',
  forms: 'checkbox',
  pages: 'code',
};

/** The business says which areas of the app it uses. */
@Component({
  standalone: false,
  template: `
    @let switches = display.features;
    <app-staff-page title="Features" help="features" [loading]="!switches" [exported]="switches && { type: 'features', record: switches }">
      @if (switches) {
        <ion-button end icon="save" aria-label="Save" (click)="saveFeatures()" />
      }
      @if (switches) {
        <div class="column">
          <div class="panel">
            @for (feature of features; track feature) {
              <ion-item>
                <ion-icon slot="start" [name]="icons[feature]" />
                <ion-toggle justify="space-between" [checked]="!!switches[feature]" (ionChange)="switches[feature] = $event.detail.checked">
                  {{ feature | capitals }}
                </ion-toggle>
              </ion-item>
            }
          </div>
        </div>
      }
    </app-staff-page>
  `,
})
export class PellionFeaturesPage {
  readonly display = inject(StaffDisplayService);
  private readonly ui = inject(UiFeedbackService);
  readonly features = FEATURES;
  readonly icons = ICONS;

  async saveFeatures(): Promise<void> {
    await this.ui.report(this.ui.busy(this.display.saveFeatures()), ['Saved', 'Active features saved']);
  }
}
