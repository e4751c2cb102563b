import { Component, input, model } from '@angular/core';

import { fromField, toField } from '../../../rules/time';

/** Without an end browsers take years of six digits, and a digit too many leaves no date at all. */
const LAST = { date: '9999-12-31', 'datetime-local': '9999-12-31T23:59' };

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
        [max]="text(max()) || last[kind()]"
        [value]="text(value())"
        (ionChange)="value.set(read($event.detail.value))"
      />
      <ng-content select="[end]" />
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
  protected readonly last = LAST;

  text(time: Date | null): string {
    return time ? toField(time, this.kind(), this.zone()) : '';
  }

  read(typed: string | null | undefined): Date | null {
    return typed ? fromField(typed, this.zone()) : null;
  }
}
