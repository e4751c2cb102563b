import { Component, input, model } from '@angular/core';

import type { Option } from '../../services/uiFeedback/uiFeedback.service';

/** Puts the record into a container: one that exists, or a new one by its typed name, which the editor creates before the record. */
@Component({
  selector: 'app-new-or-existing-row',
  standalone: false,
  host: { class: 'pair' },
  styles: ':host { --pair: 240px; }', // the label is a whole question
  template: `
    <ion-item>
      <ion-input
        labelPlacement="stacked"
        placeholder="..."
        [label]="label()"
        [ngModel]="newName()"
        (ngModelChange)="newName.set($event ?? '')"
      />
    </ion-item>
    @if (!newName() && options().length) {
      <app-select-row label="Existing" placeholder="select" [options]="options()" [(value)]="value" />
    }
  `,
})
export class NewOrExistingRowComponent {
  readonly label = input.required<string>();
  readonly options = input.required<readonly Option<string | null>[]>();
  readonly value = model.required<string | null>();
  readonly newName = model.required<string>();
}
