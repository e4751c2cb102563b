import { inject, Injectable } from '@angular/core';
import { combineLatest, map, type Observable } from 'rxjs';

import { BOOKABLE, type Bookable, itemsOf, readBookable } from '../../../records/bookable';
import { BOOKINGS, type BookingStatus } from '../../../records/booking';
import { BOOKING_PLACEHOLDERS, type BookingPlaceholder } from '../../../records/booking-placeholder';
import { BOOKING_TIMES, type BookingTime } from '../../../records/booking-time';
import type { Query } from '../../../records/stored';
import { DAY } from '../../../rules/duration';
import type { Place, Taken } from '../../../rules/free-times';
import { needsCount, withAttendees } from '../../../rules/places';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { LocationService } from '../location/location.service';
import { logged } from '../logged';

/** When places are taken. The team reads the bookings themselves, everybody else only their times; the same rules take both. */
@Injectable({ providedIn: 'root' })
export class BookingTimesService {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);
  private readonly locations = inject(LocationService);
  /** The ids of blocked times that this device has tried to clear away. */
  private readonly cleared = new Set<string>();

  /** The hours of the location that serves the user; null until they are known. */
  readonly place: Observable<Place | null> = combineLatest([this.auth.user, this.locations.changed]).pipe(
    map(() => {
      const location = this.locations.returnLocationObjectFromId(this.auth.getCurrentActiveLocationLid());
      return location ? { hours: location.openingHours, zone: location.openingHoursTz } : null;
    }),
  );

  get team(): boolean {
    return this.auth.staff || this.auth.manager || this.auth.director;
  }

  private get path(): string {
    return this.team ? BOOKINGS : BOOKING_TIMES;
  }

  /**
   * Where a request stands among those for the same class: from 1, or null when staff have archived it. The others are not read, only counted: one
   * customer may have sent thousands.
   */
  async waitlistPlace(id: string | null): Promise<number | null> {
    const request = await this.database.read<BookingTime>(`${BOOKING_TIMES}/${id}`);
    if (request?.status !== 'request') return null;
    const { bookableId, bookableItemId, status, sentAt } = request;
    const earlier: Query['where'] = [
      ['bookableId', '==', bookableId],
      ['bookableItemId', '==', bookableItemId],
      ['status', '==', status],
      ['sentAt', '<', sentAt],
    ];
    return (await this.database.count(BOOKING_TIMES, { where: earlier })) + 1;
  }

  /** A bookable with the places that are taken, as they are now. Those of the bookings with the given ids count as free. */
  async offer(id: string, free: readonly (string | null)[] = []): Promise<Bookable | null> {
    const stored = await this.database.read<Bookable>(`${BOOKABLE.path}/${id}`);
    const bookable = stored && readBookable(stored);
    if (!bookable || bookable.type === 'ongoing' || !needsCount(itemsOf(bookable))) return bookable;
    const where: Query['where'] = [
      ['bookableId', '==', id],
      ['status', '==', 'confirmed'],
    ];
    const bookings = (await this.database.readList<BookingTime>(this.path, { where })).filter((booking) => !free.includes(booking.id));
    if (!bookings.length && !this.database.connected) throw new Error('No answer.'); // none has arrived yet
    const { eventOptions: event, recurringOptions: recurring } = bookable;
    event.bookableItems = withAttendees(event.bookableItems, bookings);
    recurring.bookableItems = withAttendees(recurring.bookableItems, bookings);
    return bookable;
  }

  /** What occupies a calendar from now on, live. Without a status every booking counts. Blocked times that are over are cleared away. */
  taken(bookable: string, status: BookingStatus | null, now: Date): Observable<Taken> {
    const where: Query['where'] = [
      ['bookableId', '==', bookable],
      ['startTime', '>', new Date(+now - DAY)],
    ];
    if (status) where.push(['status', '==', status]);
    const bookings = this.database.liveList<BookingTime>(this.path, { where });
    const placeholders = this.database
      .liveList<BookingPlaceholder>(BOOKING_PLACEHOLDERS, { where: [['bookable', '==', bookable]] })
      .pipe(map((found) => this.withoutEnded(found, now)));
    return combineLatest({ bookings, placeholders });
  }

  /** A device whose clock is wrong is refused. The refusal brings the list anew, so each is tried once. */
  private withoutEnded(placeholders: BookingPlaceholder[], now: Date): BookingPlaceholder[] {
    for (const { id, end } of placeholders) {
      if (!id || end >= now || this.cleared.has(id)) continue;
      this.cleared.add(id);
      void logged(this.database.remove(`${BOOKING_PLACEHOLDERS}/${id}`));
    }
    return placeholders.filter(({ end }) => end >= now);
  }
}
