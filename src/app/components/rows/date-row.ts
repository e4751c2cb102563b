import { Component, computed, input, model, signal } from '@angular/core';

import { fromField, minutesOf, timeOfDay, toField } from '../../../rules/time';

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

/** A time of day, picked in steps of some minutes. It gives "09:00" and reads "9:0" too. */
@Component({
  selector: 'app-time-row',
  standalone: false,
  template: `
    <ion-item button [detail]="false" (click)="pressed.set($event)">
      <ion-label>{{ label() }}<ng-content /></ion-label>
      <span slot="end" [style.color]="shown() ? null : 'var(--quiet)'">{{ shown() || placeholder() }}</span>
    </ion-item>
    <ion-popover [isOpen]="!!pressed()" [event]="pressed()" (didDismiss)="pressed.set(null)">
      <ng-template>
        <ion-datetime
          #picker
          presentation="time"
          hourCycle="h23"
          [minuteValues]="minutes()"
          [value]="shown() || '12:00'"
          (ionChange)="pick($event.detail.value)"
        >
          <div slot="buttons" class="ion-text-end">
            <ion-button fill="clear" (click)="picker.cancel(true)">Cancel</ion-button>
            <ion-button fill="clear" (click)="picker.confirm(true)">Done</ion-button>
          </div>
        </ion-datetime>
      </ng-template>
    </ion-popover>
  `,
})
export class TimeRowComponent<T extends string | null> {
  readonly label = input.required<string>();
  readonly placeholder = input('');
  readonly step = input(15);
  readonly value = model.required<T>();
  readonly minutes = computed(() => Array.from({ length: 60 / this.step() }, (_, place) => place * this.step()));
  readonly pressed = signal<Event | null>(null);
  readonly shown = computed(() => {
    const time = this.value();
    return time && timeOfDay(minutesOf(time));
  });

  pick(picked: string | string[] | null | undefined): void {
    const time = typeof picked === 'string' && /\d\d:\d\d/.exec(picked);
    if (time) this.value.set(time[0] as T);
  }
}
