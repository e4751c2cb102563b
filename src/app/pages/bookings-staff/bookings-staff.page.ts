import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import type { Bookable } from '../../../records/bookable';
import { type Booking, BOOKINGS, BOOKINGS_ARCHIVE, customerBookingsPath } from '../../../records/booking';
import { appointment, isBooking, paidByCard, paidInStore } from '../../../rules/booking';
import { brief } from '../../../rules/glance';
import { exact } from '../../../rules/money';
import { customerName } from '../../../rules/person';
import { isPast, relative } from '../../../rules/time';
import { storedNumber } from '../../../rules/typed-number';
import { statusDesk } from '../../components/status-desk/status-desk';
import { AuthService } from '../../services/auth/auth.service';
import { BookablesService } from '../../services/bookables/bookables.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { Pickers } from '../../services/overlays/pickers.service';
import { ThemeService } from '../../services/theme/theme.service';
import { Till } from '../../services/till/till.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';

const STATUSES = [
  { name: 'request', icon: 'send' },
  { name: 'confirmed', icon: 'checkmark-circle' },
  { name: 'cancelled', icon: 'close-circle' },
];

/** The bookings of a location, the earliest first. */
@Component({ standalone: false, templateUrl: './bookings-staff.page.html', styles: 'app-status-desk { --row: 440px; }' }) // dates are long
export class BookingsStaffPage {
  readonly theme = inject(ThemeService);
  private readonly auth = inject(AuthService);
  private readonly bookables = inject(BookablesService);
  private readonly details = inject(UserDetailService);
  private readonly overlays = inject(Overlays);
  private readonly pickers = inject(Pickers);
  private readonly till = inject(Till);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);

  readonly desk = statusDesk<Booking>({
    path: BOOKINGS,
    customerPath: customerBookingsPath,
    archive: BOOKINGS_ARCHIVE,
    orderBy: 'startTime',
    drawable: isBooking,
    statuses: () => STATUSES,
    counts: ([bookingRequest, bookingConfirmed, bookingCancelled]) => ({ bookingRequest, bookingConfirmed, bookingCancelled }),
    refusal: 'An error occurred. Please try again.',
  });

  hidePast = false;
  /** The id of the chosen one; null for all. */
  filteringBookable: string | null = null;

  constructor() {
    void this.chooseOnly();
  }

  /** A location's only bookable is chosen from the start, so that one tap opens it. */
  private async chooseOnly(): Promise<void> {
    await Promise.all([this.bookables.waitForBookables(), this.auth.getCurrentUser()]);
    const [only, ...others] = this.locationBookables;
    if (only && !others.length) this.filteringBookable = only.id;
  }

  get locationBookables(): Bookable[] {
    const location = this.auth.getCurrentActiveLocationLid();
    return this.bookables.bookables.filter(({ availableAt }) => availableAt === location);
  }

  get shown(): Booking[] {
    const bookings = this.desk.records ?? [];
    return this.hidePast ? bookings.filter((booking) => !this.isPast(booking)) : bookings;
  }

  // ---- Rows ----

  readonly name = customerName;

  /** The customer's own device has written it. */
  what({ bookableName, bookableItem }: Booking): string {
    return [bookableName, bookableItem.name].map((name) => brief(String(name ?? ''))).join('\u00a0: ');
  }

  link({ staffAddedUrl }: Booking): string {
    return brief(String(staffAddedUrl));
  }

  price({ bookableItem }: Booking): number {
    return storedNumber(bookableItem.price);
  }

  isPast({ startTime }: Booking): boolean {
    return isPast(startTime, new Date());
  }

  returnFromNow({ startTime }: Booking): string {
    return relative(startTime, new Date());
  }

  handlePressBooking(booking: Booking): void {
    this.details.selectedBooking = booking;
    void this.nav.navigateForward('/staffDetailBooking');
  }

  // ---- One bookable ----

  /** The first tap lists its bookings, the next one shows its calendar, or who comes to each class. */
  async filterBookablePress(bookable: Bookable | null): Promise<void> {
    if (!bookable || bookable.id !== this.filteringBookable) {
      this.filteringBookable = bookable?.id ?? null;
      this.desk.narrow(bookable ? ['bookableId', '==', bookable.id] : undefined);
    } else if (bookable.type === 'ongoing') await this.pickers.showCalendar(bookable);
    else {
      const load = () => import('../bookings-event-summary/bookings-event-summary.page').then((file) => file.BookingsEventSummaryPage);
      const bookings = this.desk.records?.filter(({ bookableId }) => bookableId === bookable.id) ?? [];
      await this.overlays.openModal(load, { bookable, bookings });
    }
  }

  // ---- What staff do with a booking ----

  /** Not what somebody else has cancelled a moment ago. */
  async confirmBooking(booking: Booking): Promise<void> {
    await this.desk.report(this.ui.busyIfSlow(this.desk.writeChecked(booking, { status: 'confirmed' }, 'status')));
  }

  async cancelBooking(booking: Booking): Promise<void> {
    await this.desk.change(booking, { status: 'cancelled', cancelledBy: 'staff' });
  }

  /** Only appointments; for another class somebody books anew. */
  canMove(booking: Booking): boolean {
    return booking.status !== 'cancelled' && !this.isPast(booking) && this.calendarOf(booking.bookableId) !== undefined;
  }

  private calendarOf(id: string | null): Bookable | undefined {
    return this.bookables.bookables.find((bookable) => bookable.id === id && bookable.type === 'ongoing');
  }

  async moveBooking(booking: Booking): Promise<void> {
    const calendar = this.calendarOf(booking.bookableId);
    const startTime = calendar && (await this.pickers.appointment(calendar, booking.bookableItem, booking));
    if (startTime) await this.desk.change(booking, appointment(booking.bookable, booking.bookableItem, startTime));
  }

  async archiveAll(): Promise<void> {
    await this.desk.archiveAll([
      { label: 'Past & Paid', meets: (booking) => this.isPast(booking) && booking.paid },
      { label: 'Past', meets: (booking) => this.isPast(booking) },
      { label: 'Cancelled', meets: ({ status }) => status === 'cancelled' },
      { label: 'All: Danger', meets: () => true },
    ]);
  }

  async addUrl(booking: Booking): Promise<void> {
    const question = 'You can add a link to this booking for the customer to access?';
    const field = { name: 'link', value: booking.staffAddedUrl, placeholder: '/ or https://' };
    const typed = await this.ui.prompt('Add Link', [field], 'Add', question);
    if (typed) await this.desk.change(booking, { staffAddedUrl: typed['link'] || null });
  }

  async addNote(booking: Booking): Promise<void> {
    const question = 'You can add a note to this booking which will be shown on the customers invoice?';
    const typed = await this.ui.prompt('Add Note', [{ name: 'note', value: booking.note, placeholder: '...' }], 'Add', question);
    if (typed) await this.desk.change(booking, { note: typed['note'] || null });
  }

  // ---- Money ----

  selectPaymentMethod(booking: Booking): Promise<void> {
    const { location, uid, bookable } = booking;
    const id = booking.id as string;
    return this.till.takePayment(
      'Payment Methods',
      { label: 'Booking', id, amount: this.price(booking), type: 'booking', location, uid, cardKept: bookable.reqCardOnAccountForSend },
      {
        check: () => this.desk.check(booking, 'paid', 'status'), // its customer may just have cancelled it
        store: ({ method, card }) =>
          card
            ? this.desk.write(booking, paidByCard(card, new Date()))
            : this.desk.writeCash(booking, paidInStore(booking, method, new Date()), 'paid', 'status'),
      },
    );
  }

  promptRefundAmount(booking: Booking): Promise<void> {
    const { paymentAmount: amount, refundedAmount: refunded, paymentMethod: method, chargeId } = booking;
    return this.till.refund(
      'Refund Order',
      { id: booking.id, amount, refunded, method, chargeId },
      {
        check: () => this.desk.check(booking, 'refundedAmount'),
        store: (back) => this.desk.write(booking, { refundedAmount: exact(refunded + back) }),
      },
    );
  }
}
