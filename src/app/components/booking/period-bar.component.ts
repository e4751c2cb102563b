import { Component, input } from '@angular/core';

import type { BookingCalendar } from './booking-calendar';

/** A calendar whose pages are weeks or months. */
export interface Pages {
  turn(pages: number): void;
  /** There is nothing to see before this page. */
  isFirst?(): boolean;
  isLast?(): boolean;
  /** May go on after the last one all the same. */
  goesOn?: boolean;
}

/** Turns the pages of a calendar. What it shows stands between the two buttons. */
@Component({
  selector: 'app-period-bar',
  standalone: false,
  template: `
    @let it = pages();
    <ion-button
      fill="clear"
      [icon]="it.isFirst?.() ? 'remove-circle-outline' : 'arrow-back'"
      [attr.aria-label]="'Previous ' + unit()"
      [disabled]="!!it.isFirst?.()"
      (click)="it.turn(-1)"
    />
    <div class="middle"><ng-content /></div>
    <ng-content select="[end]" />
    <ion-button
      fill="clear"
      [icon]="it.isLast?.() ? 'remove-circle-outline' : 'arrow-forward'"
      [attr.aria-label]="'Next ' + unit()"
      [disabled]="!!it.isLast?.() && !it.goesOn"
      (click)="it.turn(1)"
    />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      min-height: 48px;
    }
    .middle {
      flex: 1;
      min-width: 0;
      text-align: center;
      font-weight: 600;
    }
  `,
})
export class PeriodBarComponent {
  readonly pages = input.required<Pages>();
  readonly unit = input<'week' | 'month'>('week');
}

/** Which week it is, and by whose clock. */
@Component({
  selector: 'app-week-title',
  standalone: false,
  template: `
    <span aria-live="polite">{{ calendar().title() }}</span>
    @if (calendar().zones; as zones) {
      <small>Times {{ zones.here }}.<br />Located {{ zones.there }}</small>
    }
  `,
  styles: `
    :host {
      display: block;
      font-weight: 600;
      letter-spacing: 0;
      line-height: 1.35;
    }
    small {
      display: block;
      font-weight: 400;
      font-size: 12px;
    }
  `,
})
export class WeekTitleComponent {
  readonly calendar = input.required<BookingCalendar>();
}
