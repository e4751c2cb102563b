import { Component, computed, input, model, NgModule, signal } from '@angular/core';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { IonPopover } from '@ionic/angular/ion-popover';

import { MINUTE } from '../../../rules/duration';
import { addDays, atTimeOfDay, fromField, minutesOf, show, timeOfDay, toField } from '../../../rules/time';
import { ComponentModule } from '../component.module';

const steps = (step: number) => Array.from({ length: 60 / step }, (_, place) => place * step);

/** A time of day, picked in steps of some minutes. It gives "09:00" and reads "9:0" too. */
@Component({
  selector: 'app-time-row',
  standalone: false,
  template: `
    <ion-item button [detail]="false" (click)="pressed.set($event)">
      <ion-label>{{ label() }}<ng-content /></ion-label>
      <span slot="end" [style.color]="stored() ? null : 'var(--quiet)'">{{ shown() || placeholder() }}</span>
    </ion-item>
    <ion-popover role="dialog" [attr.aria-label]="label()" [isOpen]="!!pressed()" [event]="pressed()" (didDismiss)="pressed.set(null)">
      <ng-template>
        <ion-datetime
          #picker
          presentation="time"
          hourCycle="h12"
          [minuteValues]="minutes()"
          [value]="stored() || '12:00'"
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
  readonly minutes = computed(() => steps(this.step()));
  readonly pressed = signal<Event | null>(null);
  readonly stored = computed(() => {
    const time = this.value();
    return time && timeOfDay(minutesOf(time));
  });
  readonly shown = computed(() => {
    const time = this.stored();
    return time && show(atTimeOfDay(new Date(0), time, 'UTC'), 'freeTime', 'UTC');
  });

  pick(picked: string | string[] | null | undefined): void {
    const time = typeof picked === 'string' && /\d\d:\d\d/.exec(picked);
    if (time) this.value.set(time[0] as T);
  }
}

/** The wheel of years ends with the present one unless it is told. */
const YEARS_AHEAD = 10;

/**
 * A day, with its time unless its `kind` is a date, picked by the clocks of `zone`. What nobody touches stays as it is, to the second.
 * With `empty` it can be cleared.
 */
@Component({
  selector: 'app-date-row',
  standalone: false,
  template: `
    <ion-item button [detail]="false" (click)="open.set(true)">
      <ion-label>{{ label() }}</ion-label>
      <span slot="end" [style.color]="value() ? null : 'var(--quiet)'">{{ shown() || placeholder() }}</span>
    </ion-item>
    <ion-popover class="popover-form" role="dialog" [attr.aria-label]="label()" [isOpen]="open()" (didDismiss)="open.set(false)">
      <ng-template>
        <ion-datetime
          #picker
          size="cover"
          hourCycle="h12"
          [presentation]="kind()"
          [minuteValues]="minutes()"
          [min]="text(min())"
          [max]="text(max() ?? last)"
          [value]="text(first())"
          (ionChange)="pick($event.detail.value)"
        >
          <div slot="buttons" class="ion-text-end">
            @if (value() && empty() !== undefined) {
              <ion-button fill="clear" (click)="clear()">Clear</ion-button>
            }
            <ion-button fill="clear" (click)="picker.cancel(true)">Cancel</ion-button>
            <ion-button fill="clear" (click)="picker.confirm(true)">Done</ion-button>
          </div>
        </ion-datetime>
      </ng-template>
    </ion-popover>
  `,
})
export class DateRowComponent<T extends Date | null> {
  readonly label = input.required<string>();
  readonly placeholder = input('');
  readonly kind = input<'date' | 'date-time'>('date-time');
  readonly zone = input<string | null>(null);
  readonly step = input(5);
  readonly min = input<Date>();
  readonly max = input<Date>();
  readonly value = model.required<T>();
  readonly empty = input<NoInfer<T>>();
  readonly last = addDays(new Date(), YEARS_AHEAD * 365);
  readonly minutes = computed(() => steps(this.step()));
  readonly open = signal(false);
  readonly shown = computed(() => show(this.value(), this.kind() === 'date' ? 'dayAndYear' : 'picked', this.zone()));
  /** The wheels know only their steps. */
  readonly first = computed(() => {
    const time = this.value() ?? this.min() ?? new Date();
    const length = this.step() * MINUTE;
    return this.kind() === 'date' ? time : new Date(Math.ceil(+time / length) * length);
  });

  text(time: Date | undefined): string | undefined {
    return time && toField(time, 'datetime-local', this.zone());
  }

  pick(picked: string | string[] | null | undefined): void {
    const length = this.kind() === 'date' ? 'YYYY-MM-DD'.length : 'YYYY-MM-DDTHH:mm'.length;
    const time = typeof picked === 'string' ? fromField(picked.slice(0, length), this.zone()) : null;
    if (time) this.value.set(time as T);
  }

  clear(): void {
    this.value.set(this.empty() as T);
    this.open.set(false);
  }
}

const parts = [TimeRowComponent, DateRowComponent];

/** Rows that pick a time of day or a day, for staff and for customers. */
@NgModule({ declarations: parts, imports: [ComponentModule, IonDatetime, IonPopover], exports: parts })
export class TimeRowsModule {}
