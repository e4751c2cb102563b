import { Component, input, model } from '@angular/core';

/** Narrows a list to one of the values that its records have, from a bar above it. */
@Component({
  selector: 'app-segment-filter',
  standalone: false,
  host: { class: 'statusbar' },
  template: `
    <ion-segment
      scrollable
      [attr.aria-label]="label()"
      [value]="chosen() ?? ''"
      (ionChange)="chosen.set($any($event.detail.value) || null)"
    >
      <ion-segment-button value=""><ion-label>all</ion-label></ion-segment-button>
      @for (value of values(); track value) {
        <ion-segment-button [value]="value"
          ><ion-label>{{ value }}(s)</ion-label></ion-segment-button
        >
      }
    </ion-segment>
  `,
})
export class SegmentFilterComponent {
  readonly label = input.required<string>();
  readonly values = input.required<readonly string[]>();
  /** Null for all. */
  readonly chosen = model.required<string | null>();
}
