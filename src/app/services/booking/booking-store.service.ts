import { inject, Injectable } from '@angular/core';

import { type Booking, bookingCopies, BOOKINGS, customerBookingPath } from '../../../records/booking';
import type { CheckoutSettings } from '../../../records/checkout-settings';
import { type BookingForm, newBookings, paidByCard, paidInStore, stampsEarned, thanksRoute, unitsOfBookings } from '../../../rules/booking';
import { type BookingClaim, claimFor, stampsOf } from '../../../rules/booking-price';
import { refundOnCancel } from '../../../rules/cancellation';
import { cents, exact } from '../../../rules/money';
import type { UnitChange } from '../../../rules/rewards';
import { AnalyticsService } from '../analytics/analytics.service';
import { AuthService } from '../auth/auth.service';
import { LinksService } from '../auth/links.service';
import { Database } from '../database/database.service';
import { Outgoing } from '../database/outgoing.service';
import { GroupsService } from '../groups/groups.service';
import { LocationService } from '../location/location.service';
import { logged } from '../logged';
import { NativeCalendarService } from '../nativeCalendar/nativeCalendar.service';
import { OrderService } from '../order/order.service';
import { Overlays } from '../overlays/overlays.service';
import { bookingPayment } from '../overlays/windows';
import { Unanswered } from '../payment/charges.service';
import { type PaidByCard, PaymentService } from '../payment/payment.service';
import { RewardProgramsService } from '../rewardPrograms/rewardPrograms.service';
import { orFound, soon } from '../unanswered';
import { BookingService } from './booking.service';

/**
 * Every write of bookings from a customer's side, and what follows it. A form prepares its bookings once and keeps them: they carry their ids
 * and their card payment, so that a second try neither books nor charges twice.
 */
@Injectable({ providedIn: 'root' })
export class BookingStoreService {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);
  private readonly links = inject(LinksService);
  private readonly groups = inject(GroupsService);
  private readonly locations = inject(LocationService);
  private readonly orders = inject(OrderService);
  private readonly payment = inject(PaymentService);
  private readonly rewards = inject(RewardProgramsService);
  private readonly calendar = inject(NativeCalendarService);
  private readonly analytics = inject(AnalyticsService);
  private readonly selection = inject(BookingService);
  private readonly overlays = inject(Overlays);
  private readonly outgoing = inject(Outgoing);

  /** What a form has to wait for: after a sign-in none of it is there yet. */
  get ready(): boolean {
    return !!this.auth.userObject && !!this.settings && !this.locations.loading && !this.rewards.loading && !this.rewards.myRewardsLoading;
  }

  get settings(): CheckoutSettings | null {
    return this.orders.checkoutSettings;
  }

  /** The stamps that the customer could pay with. */
  claimFor({ bookable, lines }: Pick<BookingForm, 'bookable' | 'lines'>): BookingClaim | null {
    const items = lines.map(({ item }) => item);
    return claimFor(bookable, items, stampsOf(this.rewards.programs, this.rewards.myRewards));
  }

  /** The bookings that a form stands for, one for each line, with their ids. */
  prepare(form: BookingForm): (Booking & { id: string })[] {
    const { settings } = this;
    const user = this.auth.userObject;
    const placeOf = (id: string | null) => this.locations.returnLocationObjectFromId(id);
    const location = placeOf(this.auth.getCurrentActiveLocationLid()) ?? placeOf(form.bookable.availableAt);
    if (!user || !settings || !location) throw new Error('Your account is still being loaded. Please try again.');
    return newBookings(form, user, settings, location, new Date()).map((booking) => ({ ...booking, id: this.database.newId() }));
  }

  /**
   * The customer pays with a saved card; null when he does not. What has the same `paidFor` is charged once, however often he tries. `check`
   * refuses what is no longer to be paid.
   */
  async payByCard(records: readonly Booking[], amount: number, paidFor: string, check?: () => Promise<void>): Promise<PaidByCard | null> {
    const [{ location, uid }, ...others] = records;
    const meta = { type: 'booking', location, uid: uid as string } as const;
    const label = others.length ? 'Bookings' : 'Booking';
    return (await this.overlays.openModal(bookingPayment, { label, amount, meta, paidFor, records, check }))?.data ?? null;
  }

  /** Notes on prepared bookings that their card payment has been made. */
  charged(bookings: readonly Booking[], payment: PaidByCard): void {
    const prices = bookings.map(({ bookableItem }) => bookableItem.price);
    bookings.forEach((booking, place) => Object.assign(booking, paidByCard(payment, new Date(), prices, place)));
  }

  /**
   * Books for the customer himself, and leads him on. What he has paid by card the server has stored with its payment. Fails when nothing was written;
   * then the same bookings can be tried again.
   */
  async book(bookings: readonly Booking[], claim: BookingClaim | null = null): Promise<void> {
    if (!bookings[0].chargeId) {
      const changes = unitsOfBookings(bookings, claim, this.rewards.programs);
      await this.create(bookings, changes);
      this.follow(bookings, changes);
    }
    this.tell(bookings);
    void this.links.leadOn(bookings[0].bookable.onBookRoute, thanksRoute(bookings));
    Object.assign(this.selection, { bookable: null, bookableItem: null, bookableItems: [] });
  }

  /** Books at the counter, for a customer or a guest: he gets the bookable's own stamps, and nothing else follows. */
  async bookAtCounter(booking: Booking): Promise<void> {
    const units = stampsEarned([booking]);
    await this.create(
      [booking],
      booking.bookable.rewardPrograms.map((program) => ({ program, units })),
    );
    this.track('pos', booking);
  }

  /** All copies of all bookings with the stamps that they earn or cost, or nothing. */
  private async create(bookings: readonly Booking[], changes: readonly UnitChange[]): Promise<void> {
    const [{ uid }] = bookings;
    const own = bookingCopies(bookings[0]).at(-1) as string;
    try {
      const written = this.database.transaction(async (transaction) => {
        const stored = await transaction.read<Booking>(own);
        if (stored) return stored; // the first try has got through, and only its answer was lost
        const isSettled = !uid || (await this.rewards.settle(transaction, uid, changes));
        if (!isSettled) throw new Error('The stamps for these bookings have been used up.');
        for (const booking of bookings) for (const copy of bookingCopies(booking)) transaction.replace(copy, booking);
        return bookings[0];
      });
      await orFound(written, this.database.live<Booking>(own));
    } catch (error) {
      this.analytics.sendError(String(error));
      throw error;
    }
  }

  /** What bookings bring their customer. Nobody waits for any of it. */
  private follow(bookings: readonly Booking[], changes: readonly UnitChange[]): void {
    const [{ bookable }, ...others] = bookings;
    const uid = this.auth.uid as string;
    const group = this.groups.groups.find(({ id }) => id === bookable.onBookAddToGroup);
    if (group) void logged(this.groups.addMember(uid, group));
    if (!others.length) void logged(this.auth.updateUserLastPurchase());
    this.rewards.showEarned(changes);
  }

  private tell(bookings: readonly Booking[]): void {
    const [{ bookableId, bookableItemId, rewardProgramActive, paymentMethod }, ...others] = bookings;
    for (const booking of bookings) {
      this.track(!others.length && paymentMethod === 'stripe' ? 'paid' : 'send', booking);
      void logged(this.addToCalendar(booking));
    }
    if (!rewardProgramActive) this.rewards.tellEarned('bookable', bookableId as string, others.length ? null : bookableItemId);
  }

  private track(type: 'send' | 'paid' | 'pos', { bookableId, bookableItem: { price } }: Booking): void {
    this.analytics.sendEvent('booking', `${type}_${bookableId}`, null, price, { price, type, bookable_id: bookableId });
  }

  /** Into the calendar of this phone. False when there is none, or when it refused. */
  async addToCalendar(booking: Booking): Promise<boolean> {
    const { bookable, bookableItem, startTime, uid } = booking;
    if (!startTime) return false;
    const end = this.calendar.returnBookingEndTime(startTime, bookable, bookableItem);
    const added = await this.calendar.createEvent(bookable.name, bookable.description, startTime, end);
    if (added && uid === this.auth.uid) await this.patch(booking, { addedToCalendar: true });
    return added;
  }

  /** The same fields on both copies; one that staff have archived is passed over. */
  patch(booking: Pick<Booking, 'id' | 'uid'>, fields: Partial<Record<keyof Booking, unknown>>): Promise<void> {
    return this.database.updateCopies(`${BOOKINGS}/${booking.id}`, customerBookingPath(booking), fields);
  }

  /** A stored booking that has been paid by card: only what the payment says is written. */
  async storePayment(booking: Booking, payment: PaidByCard): Promise<void> {
    await this.patch(booking, paidByCard(payment, new Date()));
    this.track('paid', booking);
  }

  markPaid(booking: Booking, method: string): Promise<void> {
    return this.patch(booking, paidInStore(booking, method, new Date()));
  }

  redeem(booking: Booking): Promise<void> {
    return this.patch(booking, { redeemed: true });
  }

  /** By the customer, under the booking's own terms; `refund` gives back what they promise. */
  cancel(booking: Booking): Promise<void> {
    return this.patch(booking, { status: 'cancelled', cancelledBy: 'user' });
  }

  /**
   * What a cancelled booking gives back on the card, also when only its trace says so. Answers the amount, 0 for nothing to give back, and null when
   * it is not known yet: the server gives it back by itself.
   */
  async refund(booking: Booking): Promise<number | null> {
    const refund = refundOnCancel(booking, booking.bookable);
    if (!refund || booking.refundedAmount >= booking.paymentAmount) return 0; // staff may have given all of it back
    const path = customerBookingPath(booking) as string;
    try {
      await this.payment.refundCharge(booking.chargeId, refund, cents(booking.refundedAmount), booking.id);
    } catch (error) {
      // The server may not even have heard yet that the booking is cancelled.
      if (!(error instanceof Unanswered) && !this.outgoing.waits(booking.id)) throw error;
      const isNoted = (found: Booking | null) => !!found && found.refundedAmount > booking.refundedAmount;
      if (!(await soon(this.database.live<Booking>(path), isNoted))) return null;
    }
    // The server notes it too, and knows what staff have given back in the meantime.
    const stored = await this.database.read<Booking>(path).catch(() => null);
    if (stored?.refundedAmount === booking.refundedAmount)
      await this.patch(booking, { refundedAmount: exact(booking.refundedAmount + refund / 100) });
    return refund / 100;
  }
}
