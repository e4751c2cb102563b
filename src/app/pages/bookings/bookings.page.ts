import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { combineLatest, of, switchMap } from 'rxjs';

import { type Booking, customerBookingsPath } from '../../../records/booking';
import { isBooking } from '../../../rules/booking';
import { isElsewhere, isPast, show } from '../../../rules/time';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';

/** The customer's own bookings: the next one first, then the latest of those that are over. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="bookings" icon="calendar" tabs [loading]="loading">
      <div class="cards">
        @for (list of lists; track list.heading) {
          @if (list.bookings.length) {
            <ion-card class="displayItem above">
              <ion-item lines="none"
                ><ion-label
                  ><h2 class="header">{{ list.heading }}</h2></ion-label
                ></ion-item
              >
            </ion-card>
          }
          @for (booking of list.bookings; track booking.id) {
            <app-record-card [title]="title(booking) | capitals" [picture]="booking.bookable.image" (open)="displayBooking(booking)">
              <p class="price">{{ returnFormattedDate(booking.locationTimezone, booking.startTime, 'local') }}</p>
              @if (isElsewhere(booking.locationTimezone)) {
                <p class="subheader">{{ returnFormattedDate(booking.locationTimezone, booking.startTime, 'native') }}</p>
              }
            </app-record-card>
          }
        }
        @if (!myCurrentBookings.length && !myPastBookings.length) {
          <app-notice-card message="See what you can book." route="/bookables" />
        }
      </div>
    </app-customer-page>
  `,
})
export class BookingsPage {
  private readonly detail = inject(UserDetailService);
  private readonly nav = inject(NavController);

  myCurrentBookings: Booking[] = [];
  myPastBookings: Booking[] = [];
  loading = true;

  constructor() {
    const [auth, database] = [inject(AuthService), inject(Database)];
    const open = (uid: string) => {
      const now = new Date();
      const list = (side: '<' | '>', limit?: number) =>
        database.liveList<Booking>(customerBookingsPath(uid), { where: [['startTime', side, now]], orderBy: ['-startTime'], limit });
      return combineLatest([list('>'), list('<', 25)]);
    };
    whileShown(() =>
      auth.account.pipe(switchMap((uid) => (uid ? open(uid) : of([[], []])))).subscribe(([coming, past]) => {
        const now = new Date();
        this.myCurrentBookings = coming.filter((booking) => isBooking(booking) && !isPast(booking.startTime, now)).reverse();
        this.myPastBookings = past.filter((booking) => isBooking(booking) && isPast(booking.startTime, now));
        this.loading = false;
      }),
    );
  }

  get lists() {
    return [
      { heading: 'Upcoming', bookings: this.myCurrentBookings },
      { heading: 'Past', bookings: this.myPastBookings },
    ];
  }

  title({ bookableName, number, status }: Booking): string {
    return `${bookableName}${number > 1 ? ` (${number})` : ''} - ${status}`;
  }

  readonly isElsewhere = isElsewhere;

  /** By the device's clock or by that of the place; the zone stands beside it where they differ. */
  returnFormattedDate(zone: string | null, time: Date | null, mode: 'local' | 'native'): string {
    return isElsewhere(zone) ? show(time, 'ownZone', mode === 'native' ? zone : null) : show(time, 'own');
  }

  displayBooking(booking: Booking): void {
    this.detail.selectedBooking = booking;
    void this.nav.navigateForward('/staffDetailBooking');
  }
}
