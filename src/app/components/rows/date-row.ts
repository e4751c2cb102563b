import { Component, input, model } from '@angular/core';

import { fromField, toField } from '../../../rules/time';

/** A day, a day with its time, or a time of day, read by the clocks of `zone`. Emptied, it gives null. */
@Component({
  selector: 'app-date-row',
  standalone: false,
  template: `
    <ion-item>
      <ion-input
        labelPlacement="stacked"
        [label]="label()"
        [type]="kind()"
        [min]="text(min())"
        [max]="text(max())"
        [value]="text(value())"
        (ionChange)="value.set(read($event.detail.value))"
      />
    </ion-item>
  `,
})
export class DateRowComponent {
  readonly label = input.required<string>();
  readonly kind = input<'date' | 'datetime-local'>('datetime-local');
  readonly zone = input<string | null>(null);
  readonly min = input<Date | null>(null);
  readonly max = input<Date | null>(null);
  readonly value = model.required<Date | null>();

  text(time: Date | null): string {
    return time ? toField(time, this.kind(), this.zone()) : '';
  }

  read(typed: string | null | undefined): Date | null {
    return typed ? fromField(typed, this.zone()) : null;
  }
}

/** A time of day such as "09:00", as opening hours and daily windows hold it. */
@Component({
  selector: 'app-time-row',
  standalone: false,
  template: `
    <ion-item>
      <ion-input
        type="time"
        labelPlacement="stacked"
        [label]="label()"
        [step]="step()"
        [value]="value()"
        (ionChange)="value.set($event.detail.value || null)"
      />
    </ion-item>
  `,
})
export class TimeRowComponent {
  readonly label = input.required<string>();
  /** Seconds between the offered times. */
  readonly step = input('900');
  readonly value = model.required<string | null>();
}
