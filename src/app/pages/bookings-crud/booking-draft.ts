import { inject, Injectable } from '@angular/core';

import { type Bookable, type BookableItem, itemsOf } from '../../../records/bookable';
import { blankForm, type BookingForm, changedForm, timesOf } from '../../../rules/booking';
import { type BookingLine, linesOff, linesTotal, priceLines } from '../../../rules/booking-price';
import { near } from '../../../rules/class-dates';
import { isWorthTheSame } from '../../../rules/discount';
import { comingClasses, hasRoom } from '../../../rules/places';
import { same } from '../../../rules/same';
import { isPast, show } from '../../../rules/time';
import { AnalyticsService } from '../../services/analytics/analytics.service';
import { BookingStoreService } from '../../services/booking/booking-store.service';
import { BookingTimesService } from '../../services/booking/booking-times.service';
import { OrderService } from '../../services/order/order.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** One line of the form as it is offered by now, and how that differs from what its customer has read. */
interface Choice {
  line: BookingLine;
  startTime: Date | null;
  isGone: boolean;
  isTaken: boolean;
  isMoved: boolean;
}

/** What stands on the booking form, and the bookings that become of it. */
@Injectable()
export class BookingDraft {
  private readonly store = inject(BookingStoreService);
  private readonly times = inject(BookingTimesService);
  private readonly orders = inject(OrderService);
  private readonly analytics = inject(AnalyticsService);
  private readonly ui = inject(UiFeedbackService);

  /** Every change makes a new one. Null before it has begun, and once it is booked. */
  form: BookingForm | null = null;
  private made: { form: BookingForm; bookings: ReturnType<BookingStoreService['prepare']> } | null = null;
  /** The ids of all bookings whose payment was tried. */
  private readonly tried: string[] = [];

  begin(bookable: Bookable, items: readonly BookableItem[]): void {
    const code = this.orders.checkForAutoApplyDiscountCode('bookable', bookable.id);
    const form = { ...blankForm(bookable), lines: priceLines(items, 1, null) };
    this.form = changedForm(form, { code, claim: this.store.claimFor(form) });
    if (code) void this.ui.presentToast('Automatically applied discount code.', 1000);
  }

  /** Steps on the way to a booking are counted. */
  change(changes: Partial<BookingForm>, step?: 'number_adjusted' | 'time_selected' | 'discount_code_added'): void {
    if (this.form) this.form = changedForm(this.form, changes);
    if (step) this.analytics.sendEvent('booking_progress', step, null, 0, { booking_step: step, booking_option: null });
  }

  /**
   * False for what is over, since a phone may keep the form for days, and when the price has changed: takes back a code or a claim that was used up
   * since it was chosen, perhaps in another window.
   */
  isStillOffered(): boolean {
    const { form } = this;
    if (!form) return true;
    const now = new Date();
    const times = form.lines.map(({ item }) => form.time ?? timesOf(form.bookable, item));
    const over = times.filter(({ endTime }) => isPast(endTime, now));
    if (comingClasses(form.bookable, over, now).length < over.length) {
      void this.ui.presentToastWithOptions('This is over by now. Please choose again.', true, 'Ok');
      return false;
    }
    const claim = this.store.claimFor(form);
    const code = this.orders.granted(form.code, { kind: 'booking', id: form.bookable.id });
    if ((!form.claimed || same(claim, form.claim)) && isWorthTheSame(code, form.code)) return true;
    this.change({ claim, claimed: false, code });
    void this.ui.presentToastWithOptions('Your discount can no longer be used. Please check the price and try again.', true, 'Ok');
    return false;
  }

  /**
   * While the form is open others take places, and staff move, close or delete classes. False when the customer has to look again first: the form
   * shows then what he can still send, if anything.
   */
  async isStillFree(): Promise<boolean> {
    const { form } = this;
    if (!form || form.bookable.type === 'ongoing') return true; // its time is kept
    const own = [...this.tried, ...this.bookings().map(({ id }) => id)]; // an earlier try may have got through
    const asked = this.times.offer(form.bookable.id as string, own).catch(() => form.bookable);
    const offer = await this.ui.busyIfSlow(asked);
    const items = offer && !offer.disabled ? itemsOf(offer) : [];
    const { eventOptions, recurringOptions } = offer ?? form.bookable;
    const bookable = { ...form.bookable, eventOptions, recurringOptions };
    const choices = form.lines.map((line): Choice => {
      const found = items.find(({ id }) => id === line.item.id);
      const item = { ...line.item, ...found, price: line.item.price };
      const { startTime } = timesOf(bookable, item);
      return {
        line: { ...line, item },
        startTime,
        isGone: !found || (bookable.type === 'event' && !item.full && !hasRoom(item)),
        isTaken: hasRoom(line.item) && !hasRoom(item),
        isMoved: !near(startTime, timesOf(form.bookable, line.item).startTime),
      };
    });
    const news = this.newsOf(choices);
    if (!news) return true;
    this.change({ lines: choices.map(({ line }) => line), bookable });
    void this.ui.presentToastWithOptions(news, true, 'Ok');
    return false;
  }

  private newsOf(choices: readonly Choice[]): string | null {
    if (choices.some(({ isGone }) => isGone)) return 'This can no longer be booked. Please choose again.';
    if (choices.some(({ isTaken }) => isTaken)) return 'There is no free place any more.';
    const moved = choices.filter(({ isMoved }) => isMoved);
    if (!moved.length) return null;
    const [{ locationTimezone }] = this.bookings();
    const times = moved.map(({ startTime }) => show(startTime, 'booking', locationTimezone)); // of an event the form shows none
    return `This takes place at another time by now: ${times.join(', ')}. Please check it and try again.`;
  }

  remove(item: BookableItem): void {
    if (!this.form) return;
    const rest = { ...this.form, lines: this.form.lines.filter((line) => line.item !== item) };
    this.form = { ...rest, claim: this.store.claimFor(rest) };
  }

  get total(): number {
    return this.form ? linesTotal(this.form.lines, this.form.attendees) : 0;
  }

  /** What a code or a claim takes off. */
  get off(): number {
    return this.form ? linesOff(this.form.lines) : 0;
  }

  /** The same ones until something is changed: what is sent a second time is not booked twice. */
  bookings() {
    const { form } = this;
    if (!form) return [];
    if (this.made?.form !== form) this.made = { form, bookings: this.store.prepare(form) };
    return this.made.bookings;
  }

  /** One payment for one form: after a try that nobody has answered, a changed form is not paid for again. */
  paidFor(): string {
    this.tried.push(...this.bookings().map(({ id }) => id));
    return this.tried[0];
  }

  /** Fails when nothing was booked; then it can be tried again. */
  async book(): Promise<void> {
    const { claim = null, claimed } = this.form ?? {};
    await this.store.book(this.bookings(), claimed ? claim : null);
    this.form = null;
  }
}
