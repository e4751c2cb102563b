import { Component, DoCheck, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

import type { BookableItem } from '../../../records/bookable';
import { appointment, attendeeLimit, type BookingForm, changedForm, isComplete, waysToBook } from '../../../rules/booking';
import { bookingTerms } from '../../../rules/booking-terms';
import { isForEverybody } from '../../../rules/discount';
import { hasRoom, placesLeft } from '../../../rules/places';
import { storedNumber } from '../../../rules/typed-number';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { BookingStoreService } from '../../services/booking/booking-store.service';
import { BookingService } from '../../services/booking/booking.service';
import { SignInService } from '../../services/firebase/sign-in.service';
import { LocationService } from '../../services/location/location.service';
import { oneAtATime } from '../../services/one-at-a-time';
import { OrderService } from '../../services/order/order.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { Pickers } from '../../services/overlays/pickers.service';
import { CardWalletService } from '../../services/payment/card-wallet.service';
import { PaymentService } from '../../services/payment/payment.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { BookingDraft } from './booking-draft';

/** The last step to a booking: what was chosen, what may be added, and the ways to send it. */
@Component({
  standalone: false,
  templateUrl: './bookings-crud.page.html',
  styleUrl: './bookings-crud.page.scss',
  providers: [BookingDraft],
})
export class BookingsCrudPage implements DoCheck {
  readonly draft = inject(BookingDraft);
  readonly auth = inject(AuthService);
  readonly orders = inject(OrderService);
  private readonly store = inject(BookingStoreService);
  private readonly selection = inject(BookingService);
  readonly locations = inject(LocationService);
  private readonly payment = inject(PaymentService);
  private readonly wallet = inject(CardWalletService);
  private readonly overlays = inject(Overlays);
  private readonly pickers = inject(Pickers);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);
  private readonly params = inject(ActivatedRoute).snapshot.params;
  readonly bid: string = this.params['bid'];
  readonly limit = attendeeLimit;
  readonly hasRoom = hasRoom;
  private readonly once = oneAtATime();

  /** Whose form it is: he finds it again after signing out and in. */
  private customer: string | null = null;

  constructor() {
    const signIn = inject(SignInService);
    whileShown(() => {
      // The way back would lead here again, and never past it.
      if (!this.draft.form && !this.chosen.length) void this.nav.navigateRoot(`/bookables/${this.bid}`, { replaceUrl: true });
      return signIn.account.subscribe((account) => {
        if (account && account.uid !== this.customer) [this.customer, this.draft.form] = [account.uid, null];
      });
    });
  }

  /** After a sign-in on the way here some of what the form needs is still to come. */
  ngDoCheck(): void {
    const { bookable } = this.selection;
    if (!this.draft.form && bookable && this.chosen.length && this.store.ready) this.draft.begin(bookable, this.chosen);
  }

  /** What was chosen of the bookable in the address; nothing after a reload. */
  private get chosen(): BookableItem[] {
    const { bookable, bookableItem, bookableItems } = this.selection;
    if (bookable?.id !== this.bid) return [];
    if (this.params['biid'] === 'multiple') return bookableItems;
    return bookableItem ? [bookableItem] : [];
  }

  // ---- What was chosen ----

  placesOf(item: BookableItem): string {
    const places = placesLeft(item);
    if (item.full) return 'not available';
    return places === null ? '' : `${places} spots left${places > 0 ? '' : ' -- full --'}`;
  }

  async showTerms(): Promise<void> {
    const bookings = this.draft.bookings();
    const currency = this.locations.returnLocationObjectFromId(bookings[0].location)?.currency ?? '';
    const terms = bookingTerms(bookings, currency).join('\n\n');
    await this.ui.presentAlert('Booking Details & Terms', 'Contact us with any questions.', terms);
  }

  async removeRecurringBookableItem(item: BookableItem): Promise<void> {
    const { form, off } = this.draft;
    if (form?.claimed || off) {
      const message = 'You cannot modify multiple bookings if a reward program claim or dicount code is actiavted';
      await this.ui.presentAlert('Not Supported', null, message);
    } else if (await this.ui.confirm('Remove', 'Are you sure you want to remove this booking?', 'Okay')) this.draft.remove(item);
  }

  async openCalendar(): Promise<void> {
    const { bookable, lines, time: chosen } = this.draft.form as BookingForm;
    const [{ item }] = lines;
    const { startTime } = chosen ?? item;
    const time = await this.pickers.appointment(bookable, item, { startTime });
    if (time) this.draft.change({ time: appointment(bookable, item, time) }, 'time_selected');
  }

  adjustPriceOnAttendeeChange(typed: string | number | null): void {
    const attendees = storedNumber(typed);
    this.draft.change({ attendees }, attendees ? 'number_adjusted' : undefined);
  }

  // ---- Sending it ----

  waysToBook({ bookable, paymentMethod }: BookingForm): { send: boolean; pay: boolean } {
    return waysToBook(bookable, this.draft.total, paymentMethod, this.payment.stripeKeyAvailable);
  }

  submitDisabled(form: BookingForm): boolean {
    return !isComplete(form);
  }

  async sendBooking(): Promise<void> {
    await this.once(async () => {
      const { reqCardOnAccountForSend, reqCardOnAccountMessage } = (this.draft.form as BookingForm).bookable;
      if (reqCardOnAccountForSend && !(await this.wallet.ensureCard(reqCardOnAccountMessage))) return;
      if (this.draft.isStillOffered() && (await this.draft.isStillFree())) await this.book();
    });
  }

  async sendPayBooking(): Promise<void> {
    await this.once(async () => {
      const { draft } = this;
      if (!draft.isStillOffered() || !(await draft.isStillFree())) return;
      const paid = await this.store.payByCard(draft.bookings(), draft.total, draft.paidFor());
      if (!paid) return void (await draft.isStillFree()); // the last place may be gone
      this.store.charged(draft.bookings(), paid);
      await this.book();
    });
  }

  /** Staff enter it for whoever stands at the counter, without what lowers the price for themselves. */
  async sellAtCounter(): Promise<void> {
    const form = this.draft.form as BookingForm;
    const code = form.code && isForEverybody(form.code) ? form.code : null;
    const [booking] = this.store.prepare(changedForm(form, { code, claim: null }));
    const load = () => import('../booking-pos-checkout/booking-pos-checkout.page').then((file) => file.BookingPosCheckoutPage);
    await this.overlays.openModal(load, { booking });
  }

  private async book(): Promise<void> {
    try {
      await this.ui.busy(this.draft.book());
    } catch (error) {
      console.error(error);
      await this.ui.presentAlert('Sorry', 'An Error Occurred', 'Please contact staff or retry your booking.');
    }
  }
}
