import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map, type Observable, of, switchMap } from 'rxjs';

import { type Booking, bookingCopies, BOOKINGS_ARCHIVE } from '../../../records/booking';
import { isBooking, offersOf } from '../../../rules/booking';
import { cancelRefusal } from '../../../rules/cancellation';
import { isElsewhere, show } from '../../../rules/time';
import { storedNumber } from '../../../rules/typed-number';
import { titleCase } from '../../components/pipes/capitals';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { LinksService } from '../../services/auth/links.service';
import { BookingStoreService } from '../../services/booking/booking-store.service';
import { BookingTimesService } from '../../services/booking/booking-times.service';
import { Database } from '../../services/database/database.service';
import { Device } from '../../services/device/device.service';
import { NativeCalendarService } from '../../services/nativeCalendar/nativeCalendar.service';
import { oneAtATime } from '../../services/one-at-a-time';
import { OrderService } from '../../services/order/order.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';

interface Row {
  text: string;
  /** What a tap does. */
  run?: () => unknown;
  /** Does at once what it says, and leads nowhere. */
  quick?: true;
  status?: string;
  /** Ends with the button that enters the booking into the phone's calendar. */
  adds?: true;
}

/** One booking, live, with all that its terms still allow. */
@Component({ standalone: false, templateUrl: './staff-detail-booking.page.html', styleUrl: './staff-detail-booking.page.scss' })
export class StaffDetailBookingPage {
  readonly detail = inject(UserDetailService);
  private readonly auth = inject(AuthService);
  private readonly store = inject(BookingStoreService);
  private readonly times = inject(BookingTimesService);
  private readonly orders = inject(OrderService);
  private readonly calendar = inject(NativeCalendarService);
  private readonly device = inject(Device);
  private readonly links = inject(LinksService);
  private readonly overlays = inject(Overlays);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);
  private readonly once = oneAtATime();

  constructor() {
    const database = inject(Database);
    whileShown(() => {
      const { selectedBooking } = this.detail;
      if (!selectedBooking) return undefined;
      const archived = database.liveList<Booking>(BOOKINGS_ARCHIVE, {
        where: [['id', '==', selectedBooking.id]],
        limit: 1,
        idIn: 'archivedAs',
      });
      // The customer's own copy first. A guest has none, and a deleted account has taken its own along: staff keep theirs.
      const booking = bookingCopies(selectedBooking).reduce<Observable<Booking | null>>(
        (others, path) => database.live<Booking>(path).pipe(switchMap((found) => (found ? of(found) : others))),
        archived.pipe(map(([found]) => found ?? null)),
      );
      return booking.subscribe((found) => (this.detail.selectedBooking = found && isBooking(found) ? found : null));
    });
  }

  rows(booking: Booking): Row[] {
    const { bookable, bookableItem, status, note, invoiceNote, paymentMethod, uid, locationTimezone: zone } = booking;
    const offers = offersOf(booking, new Date());
    const time = (at: Date | null) => show(at, 'timeDate');
    const there = (at: Date | null) => show(at, isElsewhere(zone) ? 'timeDateZone' : 'timeDate', zone);
    const redeem = { run: () => this.redeemBooking(booking) };
    const rows: [shown: unknown, text: string, more?: Omit<Row, 'text'>][] = [
      [true, 'Invoice', { run: () => this.displayInvoice(booking) }],
      [true, titleCase(bookable.name), { status }],
      [true, titleCase(bookableItem.name)],
      [status !== 'cancelled', 'Cancel?', { run: () => this.handleCancel(booking) }],
      [note, titleCase(note, Infinity)],
      [offers.waitlist, 'Waitlist?', { run: () => this.showWaitlist(booking) }],
      [offers.redeem, 'Redeem?', redeem],
      [status === 'cancelled', `Cancelled By: ${titleCase(booking.cancelledBy)}`],
      [true, `Start Time: ${there(booking.startTime)}`],
      [true, `End Time: ${there(booking.endTime)}`],
      [true, `Sent At: ${time(booking.sentAt)}`],
      [true, `Email: ${booking.email ?? ''}`],
      [true, `Name: ${titleCase(booking.firstName)} ${titleCase(booking.lastName)}`],
      [true, `Number Attendees: ${booking.number}`],
      [note, `Customer Note: ${titleCase(note, Infinity)}`],
      [invoiceNote, `Invoice Note: ${titleCase(invoiceNote, Infinity)}`],
      [true, `Added To Calendar: ${booking.addedToCalendar ? 'Yes' : 'No'}`, { adds: true }],
      [booking.activeDiscountCode, 'Discount Code Applied'],
      [booking.rewardProgramActive, 'Reward Program Active'],
      [offers.redeem, 'Redeem?', { ...redeem, quick: true }],
      [booking.redeemed, 'Redeemed'],
      [offers.pay && uid === this.auth.uid, 'Pay?', { run: () => this.payBooking(booking) }],
      [offers.markPaid, 'Mark Paid?', { run: () => this.markPaid(booking) }],
      [true, `Paid: ${booking.paid ? 'True' : 'False'}`],
      [true, `Payment Amount: $${booking.paymentAmount}`],
      [booking.refundedAmount, `Refunded: $${booking.refundedAmount}`],
      [paymentMethod, `Payment Method : ${titleCase(paymentMethod)}`],
      [paymentMethod === 'stripe' && this.auth.staff, `Stripe Charge Id :  ${booking.chargeId}`],
      [booking.paidAt, `Paid At : ${time(booking.paidAt)}`],
      [booking.inappFeesApplied, `InApp Fees : $${booking.inappFeesApplied}`],
      [offers.staffLink, 'To Staff Link', { run: () => this.links.follow(booking.staffAddedUrl as string) }],
      [offers.bookingLink, 'To Booking Link', { run: () => this.links.follow(bookable.onBookRoute as string) }],
      [this.auth.staff && uid, 'To User Detail', { run: () => this.nav.navigateForward(`/controls/users/${uid}`) }],
    ];
    return rows.filter(([shown]) => shown).map(([, text, more]) => ({ text, ...more }));
  }

  async displayInvoice(booking: Booking): Promise<void> {
    await this.overlays.openModal(() => import('../invoice/invoice.page').then((file) => file.InvoicePage), { booking });
  }

  async showWaitlist(booking: Booking): Promise<void> {
    await this.ui.report(
      this.ui.busy(this.times.waitlistPlace(booking.id)).then((place) => {
        const message = place ? `This booking is currently number ${place} on the waitlist.` : 'Please ask our staff about this booking.';
        return this.ui.presentAlert('Waitlist', null, message);
      }),
    );
  }

  // ---- Cancelling ----

  async handleCancel(booking: Booking): Promise<void> {
    const refusal = cancelRefusal(booking, booking.bookable, new Date());
    if (refusal) await this.ui.presentAlert('Unavailable', null, refusal);
    else if (await this.ui.confirm('Cancel', 'Are you sure you want to cancel this booking?', 'Yes', 'No'))
      await this.cancelBooking(booking);
  }

  /** The money goes back once the booking is cancelled, and never for one that is not. */
  async cancelBooking(booking: Booking): Promise<void> {
    if (!(await this.ui.report(this.ui.busy(this.store.cancel(booking))))) return;
    let back = '';
    const refund = this.store.refund(booking).then((amount) => {
      if (amount === null) back = ' There was no answer about your money yet: your booking will show what goes back to your card.';
      else if (amount) back = ` $${amount} goes back to your card.`;
    });
    const tell = () => this.ui.presentAlert('Cancelled', 'Booking Cancelled', `You have cancelled the selected booking.${back}`);
    await this.ui.report(this.ui.busyIfSlow(refund), tell, [
      'Cancelled',
      'Your booking is cancelled, but it was not refunded. Please contact our staff.',
      'Refund Error',
    ]);
  }

  // ---- Paying and coming ----

  async payBooking(booking: Booking): Promise<void> {
    const paid = await this.store.payByCard([booking], storedNumber(booking.bookableItem.price), String(booking.id), async () => {
      const now = this.detail.selectedBooking;
      if (!now || !offersOf(now, new Date()).pay) throw new Error('This booking has been paid or cancelled in the meantime.');
    });
    if (!paid) return;
    await this.ui.report(
      this.ui.busy(this.store.storePayment(booking, paid)),
      ['Booking Paid', 'Your booking has been marked as paid.', 'Thanks'],
      ['Sorry :(', 'Please contact staff', 'An error occurred'],
    );
  }

  async markPaid(booking: Booking): Promise<void> {
    const methods = this.orders.checkoutSettings?.instorePaymentMethods ?? [];
    const options = methods.map((method) => ({ value: method, label: method }));
    const method = await this.ui.choose('Choose payment method', options, null);
    if (!method) return;
    await this.ui.report(
      this.store.markPaid(booking, method),
      ['Marked', `Booking marked as paid via${method}`, 'Paid'],
      ['Error', 'Failed to mark booking as paid', 'Not marked paid'],
    );
  }

  async redeemBooking(booking: Booking): Promise<void> {
    await this.ui.report(
      this.store.redeem(booking),
      ['Redeemed', 'You have redeemed the selected booking.', 'Booking Marked as Redeemed'],
      ['Error', 'Failed to mark booking as redeemed', 'Not redeemed'],
    );
  }

  async addToCalendar(booking: Booking): Promise<void> {
    if (!this.device.isPhone) return this.ui.presentAlert('Not Available', null, 'Add to calendar funcationallity is not available');
    this.calendar.listCalendars();
    if (await this.store.addToCalendar(booking)) await this.ui.presentAlert('Added to Calendar', null, 'Done');
  }
}
