import { Component, inject, input, output, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { delay } from 'rxjs';

import type { Bookable, BookableItem } from '../../../records/bookable';
import { relative } from '../../../rules/time';
import { oneAtATime } from '../../services/one-at-a-time';
import { PaymentService } from '../../services/payment/payment.service';
import { REACTION } from '../../services/uiFeedback/taps';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

const REFUSED =
  'The time you have selected is no longer available or its availability cannot be confirmed. ' +
  'This error can occur when another person books your proposed time immediately before you sent your request. ' +
  'Aletrnatively internet connection or outdated app versions can cause this error to occur repeatadly. ' +
  'In this case; please ensure you have a stable internet connection, try closing & reopening the app & ensure that you have the lastest ' +
  'version of the app from Google Play or the Appstore. If the issue persists please contact support. ' +
  'In this case the following data was returned when your booking request was unable to be confirmed :';

/** The free times of a week, day by day. A tap on one asks the server, which keeps it for this customer for a moment. */
@Component({
  selector: 'app-free-times',
  standalone: false,
  host: { class: 'cards' },
  template: `
    @for (times of free(); track $index) {
      @if (times.length) {
        <section class="displayItem">
          <div class="day">
            <h2 class="header">{{ times[0] | when: 'day' }}</h2>
            <ion-chip class="price">{{ fromNow(times[0]) }}</ion-chip>
          </div>
          <div class="times" role="group" [attr.aria-label]="times[0] | when: 'day'">
            @for (time of times.slice(0, weeksShowAvailableAppointments()[$index]); track $index) {
              <ion-button fill="outline" (click)="setTime(time)">{{ time | when: 'freeTime' }}</ion-button>
            }
            @if (times.length > weeksShowAvailableAppointments()[$index]) {
              <ion-button icon="add-circle" aria-label="more" (click)="showMore($index)" />
            }
          </div>
        </section>
      }
    }
    @if (!hasSome()) {
      <app-notice-card heading="No Appointments" message="No appointments available this week." />
    }
  `,
  styles: `
    section {
      scroll-margin-block: 150px 12px; // with what was chosen above it
      background: var(--background);
    }
    .day {
      display: flex;
      align-items: center;
      justify-content: space-between;
      padding: 8px 10px 0;
    }
    .times {
      display: grid;
      grid-template-columns: repeat(4, 1fr);
      gap: 8px;
      padding: 10px;
      ion-button {
        height: 44px;
        margin: 0;
        font-size: clamp(13px, 3.7vw, 15px); // "08:00 am" stays on one line, in every font
        font-weight: 400;
        letter-spacing: 0;
        white-space: nowrap;
        --padding-start: 2px;
        --padding-end: 2px;
      }
      ion-button[icon] {
        grid-column: 1 / -1;
        justify-self: center;
      }
      @media (max-width: 374px) {
        grid-template-columns: repeat(2, 1fr);
      }
    }
  `,
})
export class FreeTimesComponent {
  private readonly payment = inject(PaymentService);
  private readonly ui = inject(UiFeedbackService);
  private readonly one = oneAtATime();
  readonly bookable = input.required<Bookable>();
  readonly item = input.required<BookableItem>();
  /** By weekday, Sunday first. */
  readonly free = input.required<readonly (readonly Date[])[]>();
  /** The id of the booking that staff move. */
  readonly moved = input<string>();
  readonly chosen = output<Date>();
  /** The times as they stood half a second ago. */
  private readonly seen = toSignal(toObservable(this.free).pipe(delay(REACTION)));

  /** How many times each weekday shows. */
  readonly weeksShowAvailableAppointments = signal(Array<number>(7).fill(4));

  hasSome(): boolean {
    return this.free().some(({ length }) => length);
  }

  fromNow(time: Date): string {
    return relative(time, new Date());
  }

  showMore(weekday: number): void {
    this.weeksShowAvailableAppointments.update((counts) => counts.map((count, day) => (day === weekday ? count + 5 : count)));
  }

  /** When others take a time, those behind it move up: who presses just then means another one. In another week he has turned the page himself. */
  private hasMoved(time: Date): boolean {
    const [before, now] = [this.seen() ?? [], this.free()].map((days) => days.flat().map(Number));
    return before.some((one) => now.includes(one)) && before.indexOf(+time) !== now.indexOf(+time);
  }

  async setTime(time: Date): Promise<void> {
    if (this.hasMoved(time)) return;
    if (await this.one(() => this.isAllowed(time))) this.chosen.emit(time);
  }

  private async isAllowed(time: Date): Promise<boolean> {
    const check = Promise.resolve(this.payment.checkBooking(this.bookable(), this.item(), time, this.moved()));
    const answer = await this.ui.busyIfSlow(check).catch((error: unknown) => console.error(error));
    if (!answer?.allow) void this.ui.presentAlert('Error', null, REFUSED + (answer?.message ?? ''));
    return !!answer?.allow;
  }
}
