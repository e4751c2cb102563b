import { inject, Injectable } from '@angular/core';

import { type ArchivedBooking, BOOKINGS_ARCHIVE } from '../../../records/booking';
import { Database } from '../database/database.service';
import { logged } from '../logged';

/**
 * All archived bookings as they stood when somebody first asked for them, the oldest request first, and what filters leave of them.
 * @public: agreed names that no screen asks for yet.
 */
@Injectable({ providedIn: 'root' })
export class ReportBookingsService {
  private readonly database = inject(Database);
  allBookings: ArchivedBooking[] = [];
  filteredBookings: ArchivedBooking[] = [];
  archivedBookingsLoaded = false;
  /** In the order in which they were applied. */
  activeFilters: ('paidAt' | 'startAt')[] = [];
  paidAtStartDate: Date | null = null;
  paidAtEndDate: Date | null = null;
  startAtStartDate: Date | null = null;
  startAtEndDate: Date | null = null;

  constructor() {
    void logged(this.load());
  }

  private async load(): Promise<void> {
    const bookings = await this.database.readList<ArchivedBooking>(BOOKINGS_ARCHIVE, { idIn: 'archivedAs' });
    this.allBookings = this.filteredBookings = bookings.sort((one, other) => +one.sentAt - +other.sentAt);
    this.archivedBookingsLoaded = true;
  }

  get numberInFilteredBookingsArray(): number {
    return this.filteredBookings.length;
  }

  /** Filters narrow what the ones before have left. */
  filterBookingsByPaidAtDates(): void {
    this.keepBetween(this.paidAtStartDate, this.paidAtEndDate, ({ paidAt }) => paidAt);
    this.activeFilters.push('paidAt');
  }

  filterBookingsByStartTimeDates(): void {
    this.keepBetween(this.startAtStartDate, this.startAtEndDate, ({ startTime }) => startTime);
    this.activeFilters.push('startAt');
  }

  private keepBetween(start: Date | null, end: Date | null, timeOf: (booking: ArchivedBooking) => Date | null): void {
    if (!start || !end) return;
    this.filteredBookings = this.filteredBookings.filter((booking) => {
      const time = timeOf(booking);
      return time !== null && start < time && time < end;
    });
  }

  resetFilters(): void {
    this.filteredBookings = this.allBookings;
    this.paidAtStartDate = this.paidAtEndDate = this.startAtStartDate = this.startAtEndDate = null;
    this.activeFilters = [];
  }
}
