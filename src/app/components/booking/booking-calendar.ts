import { computed, inject, linkedSignal, signal } from '@angular/core';
import { combineLatest, EMPTY, map, type Observable, type Subscription, switchMap } from 'rxjs';

import type { Bookable, BookableItem } from '../../../records/bookable';
import type { Booking, BookingStatus } from '../../../records/booking';
import type { BookingTime } from '../../../records/booking-time';
import {
  byWeekday,
  calendarBlocks,
  type CalendarBlock,
  freeTimes,
  openTimes,
  type Period,
  type Place,
  type Taken,
} from '../../../rules/free-times';
import { customerName } from '../../../rules/person';
import { addDays, deviceZone } from '../../../rules/time';
import { storedNumber } from '../../../rules/typed-number';
import { hoursShown, weekOf, weekTitle } from '../../../rules/week-grid';
import { AuthService } from '../../services/auth/auth.service';
import { BookingTimesService } from '../../services/booking/booking-times.service';
import { LocationService } from '../../services/location/location.service';
import { titleCase } from '../pipes/capitals';
import { whileShown } from '../while-shown';
import type { Pages } from './period-bar.component';

/** How many weeks without a free time a calendar passes over by itself. */
const PASSED_OVER = 8;

/** What a calendar shows. */
export interface Shown {
  bookable: Bookable;
  /** Whose free times are looked for. */
  item?: BookableItem | null;
  /** Only bookings of this status take time; without one all do. */
  status?: BookingStatus;
  /** A time of the first week, when that is not the present one. */
  at?: number;
  /** The id of a booking that takes no time, since it will be moved. */
  without?: string;
  /** Begins with the first week that has a free time. */
  ahead?: boolean;
}

interface Found {
  taken: Taken;
  place: Place | null;
}

/** The team reads the bookings themselves. Customers write them on their own devices, so anything may be missing. */
const nameOf = (booking: BookingTime) => {
  const { bookableItem, ...customer } = booking as Partial<Booking>;
  return `${titleCase(customerName(customer))} : ${bookableItem?.name ?? ''}`;
};

/** The weeks of one calendar, live: what takes its time, and when an item still fits. Days and weeks are those of the device. */
export class BookingCalendar implements Pages {
  private readonly auth = inject(AuthService);
  private readonly times = inject(BookingTimesService);
  private readonly locations = inject(LocationService);

  /** One clock for all that is decided while the calendar is open. */
  private readonly now = signal(new Date());
  private readonly found = signal<Found | null>(null);
  private readonly turnedTo = signal<Date | null>(null);

  readonly viewDate = computed(() => this.turnedTo() ?? this.firstFree() ?? new Date(this.shown()?.at ?? this.now()));
  readonly week = computed(() => weekOf(this.viewDate()));
  readonly title = computed(() => weekTitle(this.week()));
  /** What takes its time has not arrived. */
  readonly waiting = computed(() => !!this.shown() && !this.found());
  /** What takes time in this week; null until all of it has arrived. */
  readonly blocks = computed(() => this.blocksOf(this.week()));
  /** The free times of each weekday, Sunday first. */
  readonly free = computed(() => {
    const times = this.freeIn(this.week());
    return times && byWeekday(times);
  });
  /** The hours in which the place is open, as this device sees them; all of them for a place in another zone. They only ever widen. */
  readonly hours = linkedSignal<Period[], { from: number; to: number }>({
    source: () => {
      const place = this.found()?.place;
      return place ? openTimes(this.week(), place) : [];
    },
    computation: (open, before) => (this.zones ? { from: 0, to: 23 } : hoursShown(open, before?.value)),
  });
  /** Nobody books the past. */
  readonly isFirst = computed(() => this.week().start <= this.now());
  /** Customers may look no further ahead. */
  readonly isLast = computed(() => this.isBeyondLimit(this.viewDate()));

  /** Call it when there is another bookable to show. */
  readonly read = whileShown(() => this.follow());

  constructor(private readonly shown: () => Shown | null) {}

  /** The device's zone and that of the place, where they differ. */
  get zones(): { here: string; there: string } | null {
    const zones = { here: deviceZone(), there: this.locations.returnTimeZone(this.shown()?.bookable.availableAt) };
    return zones.here === zones.there ? null : zones;
  }

  /** Staff may look as far as they like. */
  get goesOn(): boolean {
    return this.auth.staff;
  }

  turn(weeks: number): void {
    this.turnedTo.set(addDays(this.viewDate(), 7 * weeks));
  }

  /** Begins anew with each sign-in: it may come after the page, and what is shown depends on it. */
  private follow(): Subscription {
    return this.auth.account.pipe(switchMap(() => this.begin())).subscribe((found) => this.found.set(found));
  }

  private begin(): Observable<Found> {
    const { bookable, status = null, without } = this.shown() ?? {};
    this.now.set(new Date());
    this.found.set(null);
    this.turnedTo.set(null);
    if (!bookable?.id) return EMPTY;
    const taken = this.times
      .taken(bookable.id, status, this.now())
      .pipe(map(({ bookings, placeholders }) => ({ bookings: bookings.filter(({ id }) => id !== without), placeholders })));
    return combineLatest({ taken, place: this.times.place });
  }

  private blocksOf(week: Period): CalendarBlock[] | null {
    const [shown, found, { team }] = [this.shown(), this.found(), this.times];
    if (!shown || !found?.place) return null;
    return calendarBlocks(shown.bookable, found.taken, found.place, week, this.now(), team, team ? nameOf : undefined);
  }

  private freeIn(week: Period): Date[] | null {
    const { bookable, item } = this.shown() ?? {};
    const blocks = item && this.blocksOf(week);
    return bookable && blocks ? freeTimes(week, item, bookable, blocks, this.now()) : null;
  }

  private firstFree(): Date | null {
    if (!this.shown()?.ahead) return null;
    let date = this.now();
    for (let weeks = 0; weeks < PASSED_OVER; weeks++, date = addDays(date, 7)) {
      if (this.freeIn(weekOf(date))?.length) return date;
      if (this.isBeyondLimit(date)) break;
    }
    return null;
  }

  private isBeyondLimit(date: Date): boolean {
    const weeks = storedNumber(this.shown()?.bookable.ongoingOptions.limitWeeks);
    return weeks > 0 && addDays(this.now(), 7 * weeks) < date;
  }
}
