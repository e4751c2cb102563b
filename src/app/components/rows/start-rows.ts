import { Component, inject, input } from '@angular/core';

import { MINUTE } from '../../../rules/duration';
import type { Format } from '../../../rules/time';
import { Pickers } from '../../services/overlays/pickers.service';

const HOUR = 60;

/** When something is held and how long it takes. The times are changed in the record itself. */
@Component({
  selector: 'app-start-rows',
  standalone: false,
  template: `
    @let it = times();
    <ion-item>
      <ion-label>
        Start Time
        <p>{{ it.startTime | when: format() }}</p>
        <p>{{ fixed() }}</p>
      </ion-label>
      @if (!fixed()) {
        <ion-button slot="end" fill="clear" (click)="selectTimeOnCalendar()"
          ><ion-icon slot="start" name="calendar" />Select Time</ion-button
        >
      }
    </ion-item>
    @if (fixed()) {
      <ion-item>
        <ion-label>
          Duration (mins)
          <p>{{ it.endTime | when: format() }}</p>
          <p>{{ fixed() }}</p>
        </ion-label>
      </ion-item>
    } @else if (it.startTime) {
      <app-number-row fits="duration" label="Duration (mins)" placeholder="60" [value]="duration" (valueChange)="setEndTime($event)">
        <ion-note end slot="end">{{ it.endTime | when: format() }}</ion-note>
      </app-number-row>
    }
  `,
})
export class StartRowsComponent {
  private readonly pickers = inject(Pickers);
  readonly times = input.required<{ startTime: Date | null; endTime: Date | null }>();
  /** The picker's clocks. */
  readonly zone = input.required<string>();
  readonly format = input<Format>('event');
  /** Why the times cannot be changed. */
  readonly fixed = input('');

  get duration(): number | null {
    const { startTime, endTime } = this.times();
    return startTime && endTime && Math.round((+endTime - +startTime) / MINUTE);
  }

  async selectTimeOnCalendar(): Promise<void> {
    const startTime = await this.pickers.startTime(this.zone());
    if (!startTime) return;
    this.times().startTime = startTime;
    this.setEndTime(HOUR);
  }

  setEndTime(minutes: number | null): void {
    const { startTime } = this.times();
    if (startTime && minutes && minutes > 0) this.times().endTime = new Date(+startTime + minutes * MINUTE);
  }
}
