import { Component, computed, ElementRef, inject, input } from '@angular/core';

import type { Bookable, BookableItem } from '../../../records/bookable';
import type { Booking } from '../../../records/booking';
import { type Attendance, attendance, isRepeated, withStatus } from '../../../rules/attendance';
import { customerName } from '../../../rules/person';
import { isPast, relative } from '../../../rules/time';
import { storedNumber } from '../../../rules/typed-number';
import { modalResult } from '../../services/overlays/modal-result';
import { ThemeService } from '../../services/theme/theme.service';

/** Who comes to each ticket or class of a bookable, and who has asked. */
@Component({ standalone: false, templateUrl: './bookings-event-summary.page.html', styleUrl: './bookings-event-summary.page.scss' })
export class BookingsEventSummaryPage {
  readonly theme = inject(ThemeService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  readonly bookable = input.required<Bookable>();
  readonly bookings = input.required<Booking[]>();
  readonly result = modalResult();

  readonly displayByItem = computed(() => attendance(this.bookable(), this.bookings()).map(summary));
  readonly name = customerName;

  /** What has passed stands above, out of sight. */
  ionViewWillEnter(): void {
    requestAnimationFrame(() => this.element.querySelector('.coming')?.scrollIntoView());
  }
}

/** Whether the item can be booked. Every booking counts once, however many come with it. */
function stateOf({ full, capacity }: BookableItem, confirmed: number) {
  const places = storedNumber(capacity);
  const left = places - confirmed;
  return [
    ...(full ? [{ text: 'Disabled', icon: 'close-circle', color: undefined }] : []),
    ...(places && left > 0 ? [{ text: `${left} Available`, icon: 'remove-circle', color: undefined }] : []),
    ...(places && left <= 0 ? [{ text: `Full (${places}/${places})`, icon: 'checkmark-circle', color: 'success' }] : []),
  ];
}

/** What is open is remembered with the item. */
function summary({ item, startTime, bookings }: Attendance) {
  const now = new Date();
  const confirmed = withStatus(bookings, 'confirmed');
  const list = (label: string, listed: Booking[]) => ({ label, bookings: listed, open: false });
  return {
    item,
    startTime,
    past: isPast(startTime, now),
    fromNow: relative(startTime, now),
    state: stateOf(item, confirmed.length),
    repeated: new Set(confirmed.filter((booking) => isRepeated(booking, confirmed))),
    open: false,
    lists: [
      list('Confirmed', confirmed),
      list('Requests', withStatus(bookings, 'request')),
      list('Cancelled', withStatus(bookings, 'cancelled')),
      list('All', bookings),
    ],
  };
}
