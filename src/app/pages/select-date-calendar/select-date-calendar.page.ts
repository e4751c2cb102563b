import { Component, computed, inject, input, signal } from '@angular/core';

import { HOUR, MINUTE } from '../../../rules/duration';
import { BLOCK_COLORS, type Period } from '../../../rules/free-times';
import { addDays, deviceZone, inZone, show, startOfDay } from '../../../rules/time';
import { weekOf, weekTitle } from '../../../rules/week-grid';
import { modalResult } from '../../services/overlays/modal-result';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

export interface ChosenPeriod {
  startTime: Date;
  endTime: Date;
}

const QUESTION = 'Do you wish to select this time?';

/** A calendar by the clocks of a zone. Staff choose a time to come, or for a report its first and its last hour or day. */
@Component({
  standalone: false,
  templateUrl: './select-date-calendar.page.html',
  styles: `
    .intervals {
      display: flex;
      justify-content: center;
      gap: 6px;
      padding: 6px;
      ion-button {
        flex: 0 1 72px;
        margin: 0;
      }
    }
    .month {
      display: grid;
      grid-template-columns: repeat(7, 1fr);
      gap: 4px;
      max-width: 640px;
      margin: 0 auto;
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
  /** Minutes that the chosen time is meant for. */
  readonly duration = input(60);
  readonly mode = input<'report'>();
  readonly result = modalResult<{ time: Date } | ChosenPeriod, 'passDate' | 'report'>();

  readonly intervals = [60, 30, 20, 15, 10, 5];
  readonly zone = computed(() => this.timezone() ?? deviceZone());
  readonly view = signal<'week' | 'month'>('week');
  readonly viewDate = signal(new Date());
  /** Parts of an hour that can be pressed. */
  readonly calendarHourInterval = signal(1);
  readonly reportStart = signal<Date | null>(null);
  /** What is about to be chosen. */
  readonly proposed = signal<Period | null>(null);
  readonly events = computed(() => [this.proposed()].flatMap((it) => (it ? [{ ...it, title: 'proposed', color: BLOCK_COLORS.red }] : [])));
  readonly week = computed(() => weekOf(this.viewDate(), this.zone()));
  readonly title = computed(() =>
    this.view() === 'week' ? weekTitle(this.week(), this.zone()) : show(this.viewDate(), 'month', this.zone()),
  );
  /** Six weeks from the Sunday before the first. A day of summer time may begin at one o'clock, and the others do not follow it. */
  readonly days = computed(() => {
    const first = inZone(this.viewDate(), this.zone()).startOf('month');
    return Array.from({ length: 42 }, (_, day) => {
      const date = first.clone().startOf('week').add(day, 'days').startOf('day');
      return { date: date.toDate(), number: date.date(), inMonth: date.month() === first.month() };
    });
  });

  turn(pages: number): void {
    this.viewDate.update((date) => inZone(date, this.zone()).add(pages, this.view()).toDate());
  }

  changeInterval(minutes: number): void {
    this.calendarHourInterval.set(60 / minutes);
  }

  isChosen(day: Date): boolean {
    const { start, end } = this.proposed() ?? {};
    return +day === +(this.reportStart() ?? 0) || (!!start && !!end && start <= day && day < end);
  }

  /** A part of an hour was pressed: a whole one in a report. */
  async startDragToCreate(time: Date): Promise<void> {
    if (this.mode() === 'report') return this.addToReport(time, new Date(+time + HOUR));
    if (time <= new Date()) {
      await this.ui.ask('Passed.', null, ['Okay'], 'This time has already passed. Please select again.');
      return;
    }
    this.proposed.set({ start: time, end: new Date(+time + this.duration() * MINUTE) });
    if (await this.ui.confirm('Confirm', QUESTION, 'Select Time')) void this.result.close('passDate', { time });
    else this.proposed.set(null);
  }

  dayClicked(day: Date): Promise<void> {
    return this.addToReport(day, startOfDay(addDays(day, 1, this.zone()), this.zone()));
  }

  /** The first press gives the beginning, the second the end. */
  private async addToReport(start: Date, end: Date): Promise<void> {
    const startTime = this.reportStart();
    if (!startTime) return this.reportStart.set(start);
    this.proposed.set({ start: startTime, end });
    const answer = await this.ui.ask('Confirm', null, ['Select Again', 'Create Report'], QUESTION);
    if (answer === 'Create Report') return this.result.close('report', { startTime, endTime: end });
    this.reportStart.set(null);
    this.proposed.set(null);
  }
}
