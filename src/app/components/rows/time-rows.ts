import { Component, computed, input, model, NgModule, signal } from '@angular/core';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { IonPopover } from '@ionic/angular/ion-popover';

import { atTimeOfDay, fromField, minutesOf, show, timeOfDay, toField } from '../../../rules/time';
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

/** A day with its time, picked in steps of some minutes by the device's clock. What nobody touches stays as it is, to the second. */
@Component({
  selector: 'app-moment-row',
  standalone: false,
  template: `
    <ion-item button [detail]="false" (click)="open.set(true)">
      <ion-label>{{ label() }}</ion-label>
      <span slot="end" [style.color]="value() ? null : 'var(--quiet)'">{{ (value() | when: 'picked') || placeholder() }}</span>
    </ion-item>
    <ion-popover class="popover-form" role="dialog" [attr.aria-label]="label()" [isOpen]="open()" (didDismiss)="open.set(false)">
      <ng-template>
        <ion-datetime
          #picker
          size="cover"
          presentation="date-time"
          hourCycle="h12"
          [minuteValues]="minutes()"
          [min]="text(min())"
          [max]="text(max())"
          [value]="text(first())"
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
export class MomentRowComponent<T extends Date | null> {
  readonly label = input.required<string>();
  readonly placeholder = input('');
  readonly step = input(5);
  readonly min = input<Date>();
  readonly max = input<Date>();
  readonly value = model.required<T>();
  readonly minutes = computed(() => steps(this.step()));
  readonly open = signal(false);
  /** The wheels know only their steps. */
  readonly first = computed(() => {
    const length = this.step() * 60_000;
    return new Date(Math.ceil(+(this.value() ?? this.min() ?? new Date()) / length) * length);
  });

  text(time: Date | null | undefined): string | undefined {
    return time ? toField(time, 'datetime-local') : undefined;
  }

  pick(picked: string | string[] | null | undefined): void {
    const time = typeof picked === 'string' ? fromField(picked.slice(0, 'YYYY-MM-DDTHH:mm'.length)) : null;
    if (time) this.value.set(time as T);
  }
}

const parts = [TimeRowComponent, MomentRowComponent];

/** Rows that pick a time from wheels, for staff and for customers. */
@NgModule({ declarations: parts, imports: [ComponentModule, IonDatetime, IonPopover], exports: parts })
export class TimeRowsModule {}
