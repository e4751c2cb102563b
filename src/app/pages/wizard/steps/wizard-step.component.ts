import { Component, inject, input } from '@angular/core';

import type { WizardFlag } from '../wizard-steps';
import { WizardService } from '../wizard.service';

/** The card of one step: its title with a mark that tells whether it is complete, and the buttons marked `button` at its end. */
@Component({
  selector: 'app-wizard-step',
  standalone: false,
  template: `
    @let done = wizard.returnIsComplete(flag());
    <div class="panel">
      <ion-item>
        <ion-label
          ><h1>{{ title() }}</h1></ion-label
        >
        <ion-icon
          slot="end"
          [name]="done ? 'checkmark' : 'close'"
          [color]="done ? 'success' : 'danger'"
          [attr.aria-label]="done ? 'complete' : 'open'"
        />
      </ion-item>
      <ng-content />
      <div class="buttons"><ng-content select="[button]" /></div>
    </div>
    <ng-content select="[beside]" />
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 300px), 1fr));
      gap: var(--gap);
      align-items: start;
      max-width: 760px;
      margin: 0 auto;
    }
    h1 {
      margin: 0;
      font-size: 20px;
      font-weight: 600;
    }
    .buttons {
      display: flex;
      flex-wrap: wrap;
      justify-content: flex-end;
      gap: 8px;
      padding: 12px 16px 16px;
    }
    .buttons:empty {
      display: none;
    }
  `,
})
export class WizardStepComponent {
  protected readonly wizard = inject(WizardService);
  readonly title = input.required<string>();
  readonly flag = input.required<WizardFlag>();
}
