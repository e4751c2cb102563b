import { Component, computed, inject, input, signal } from '@angular/core';

import { addDays, inZone, show, startOfDay } from '../../../rules/time';
import { modalResult } from '../../services/overlays/modal-result';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

export interface Period {
  startTime: Date;
  endTime: Date;
}

/** Days of a month, by the clocks of a zone. The first day that is pressed begins the period, the second ends it. */
@Component({
  standalone: false,
  templateUrl: './select-date-calendar.page.html',
  styles: `
    .month {
      display: grid;
      grid-template-columns: repeat(7, 1fr);
      gap: 4px;
      padding: 12px;
      text-align: center;
    }
    .month ion-button {
      min-width: 0;
      height: 44px;
      margin: 0;
      --padding-start: 0;
      --padding-end: 0;
    }
    .weekday {
      color: var(--quiet);
      font-size: 13px;
    }
    .other {
      opacity: 0.45;
    }
  `,
})
export class SelectDateCalendarPage {
  private readonly ui = inject(UiFeedbackService);
  readonly timezone = input<string>();
  readonly result = modalResult<Period, 'report'>();

  readonly month = signal(new Date());
  readonly start = signal<Date | null>(null);
  readonly heading = computed(() => inZone(this.month(), this.timezone()).format('MMMM YYYY'));
  /** Six weeks from the Sunday before the first. A day of summer time may begin at one o'clock, and the others do not follow it. */
  readonly days = computed(() => {
    const first = inZone(this.month(), this.timezone()).startOf('month');
    return Array.from({ length: 42 }, (_, day) => {
      const date = first.clone().startOf('week').add(day, 'days').startOf('day');
      return { date: date.toDate(), number: date.date(), inMonth: date.month() === first.month() };
    });
  });
  readonly weekdays = computed(() =>
    this.days()
      .slice(0, 7)
      .map(({ date }) => inZone(date, this.timezone()).format('dd')),
  );

  turn(months: number): void {
    this.month.update((month) => inZone(month, this.timezone()).startOf('month').add(months, 'months').toDate());
  }

  label = (date: Date): string => show(date, 'day', this.timezone());

  async press(day: Date): Promise<void> {
    const startTime = this.start();
    if (!startTime) return this.start.set(day);
    const endTime = startOfDay(addDays(day, 1, this.timezone()), this.timezone());
    const answer = await this.ui.ask('Confirm', null, ['Select Again', 'Create Report'], 'Do you wish to select this time?');
    if (answer === 'Create Report') void this.result.close('report', { startTime, endTime });
    else this.start.set(null);
  }
}
