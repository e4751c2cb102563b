import { Component, input, model } from '@angular/core';

import type { Option } from '../../services/uiFeedback/uiFeedback.service';

/** Offers all choices until one is taken; a tap on that one takes it back. */
@Component({
  selector: 'app-choice-step',
  standalone: false,
  template: `
    @for (option of options(); track option.value) {
      @let taken = chosen() === option.value;
      @if (taken || chosen() === null) {
        <ion-chip role="button" [outline]="!taken" [attr.aria-pressed]="taken" (click)="chosen.set(taken ? null : option.value)">
          {{ option.label | capitals }}
        </ion-chip>
      }
    }
  `,
  styles: `
    :host {
      display: block;
      max-height: 240px; // a popover does not move when it grows
      overflow-y: auto;
    }
    ion-chip {
      margin: 0 4px 8px;
    }
  `,
})
export class ChoiceStepComponent<T extends string> {
  readonly options = input.required<readonly Option<T>[]>();
  readonly chosen = model.required<T | null>();
}
