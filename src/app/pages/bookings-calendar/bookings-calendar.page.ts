import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';

import type { Bookable, BookableItem } from '../../../records/bookable';
import type { BookingStatus } from '../../../records/booking';
import { BOOKING_PLACEHOLDERS } from '../../../records/booking-placeholder';
import { MINUTE } from '../../../rules/duration';
import { baseInterval, type CalendarBlock, freeMinutesAfter, freeMinutesBefore, proposedBlock } from '../../../rules/free-times';
import { BookingCalendar } from '../../components/booking/booking-calendar';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { modalResult } from '../../services/overlays/modal-result';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** As long as there is room. */
const ADAPTIVE = 999;

/** The weeks of a calendar: customers choose a free time, staff see what takes it and block out more. */
@Component({ standalone: false, templateUrl: './bookings-calendar.page.html' })
export class BookingsCalendarPage {
  readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);

  readonly bookable = input.required<Bookable>();
  readonly bookableItem = input<BookableItem>();
  readonly status = input<BookingStatus>();
  /** Minutes between the lines of the grid; the calendar's own interval without them. */
  readonly duration = input<number>();
  readonly viewDateStarter = input<number>();
  readonly selecting = input(false);
  /** The id of the booking that staff give another time. */
  readonly moved = input<string>();
  readonly result = modalResult<{ date: Date }>();

  readonly calendar = new BookingCalendar(() => ({
    bookable: this.bookable(),
    item: this.bookableItem(),
    status: this.status(),
    at: this.viewDateStarter(),
    without: this.moved(),
    ahead: this.selecting() && !this.viewDateStarter(),
  }));
  readonly minutes = computed(() => this.duration() ?? baseInterval(this.bookable()));
  readonly calendarHourInterval = computed(() => 60 / this.minutes());
  readonly showDateBar = signal(true);

  // ---- Blocking out time ----

  readonly quickAddOn = signal(false);
  readonly quickAddLength = linkedSignal(() => this.minutes());
  /** Proposed, not stored yet. */
  readonly quicklyAddedEvents = signal<CalendarBlock[]>([]);
  readonly events = computed(() => [...(this.calendar.blocks() ?? []), ...this.quicklyAddedEvents()]);
  readonly isBlockedOut = ({ meta }: CalendarBlock): boolean => meta.type === 'placeholder';
  readonly isShut = ({ meta }: CalendarBlock): boolean => ['hours', 'past', 'recurringUnavailable'].includes(meta.type);

  async changeQuickAddLength(): Promise<void> {
    const base = this.minutes();
    const lengths = Array.from({ length: 33 }, (_, place) => base * (place + 2));
    const options = [
      { value: ADAPTIVE, label: 'Adaptive Mode' },
      { value: base, label: String(base) },
      ...lengths.map((minutes) => ({ value: minutes, label: `${minutes}mins (${minutes / 60})` })),
    ];
    const length = await this.ui.choose('Choose Length', options, this.quickAddLength());
    if (length !== null) this.quickAddLength.set(length);
  }

  interactWithCalendar(time: Date): void {
    const [length, blocks] = [this.quickAddLength(), this.events()];
    const after = freeMinutesAfter(time, blocks);
    if (length !== ADAPTIVE && after < length) return void this.ui.presentToast('Insufficient Time', 1000);
    const before = length === ADAPTIVE ? freeMinutesBefore(time, blocks) : 0;
    const end = +time + (length === ADAPTIVE ? after : length) * MINUTE;
    const proposal = proposedBlock(new Date(+time - before * MINUTE), new Date(end));
    this.quicklyAddedEvents.update((events) => [...events, proposal]);
  }

  async savePlaceholders(): Promise<void> {
    const proposals = this.quicklyAddedEvents();
    const writes = proposals.map((proposal) => ({
      act: 'replace' as const,
      path: `${BOOKING_PLACEHOLDERS}/${this.database.newId()}`,
      record: { ...proposal, bookable: this.bookable().id },
    }));
    // Stored or not, a second tap finds none of them.
    this.quicklyAddedEvents.set([]);
    if (!(await this.ui.report(this.database.commit(writes)))) this.quicklyAddedEvents.update((events) => [...proposals, ...events]);
  }

  async eventClicked({ meta: { id } }: CalendarBlock): Promise<void> {
    if (!(await this.ui.confirm('Delete', null, 'Delete'))) return;
    if (id) return void this.ui.report(this.database.remove(`${BOOKING_PLACEHOLDERS}/${id}`));
    await this.result.close();
    await this.ui.presentToast('An error occurred.', 500);
  }
}
