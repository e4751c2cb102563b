import { TestBed } from '@angular/core/testing';

import { BOOKINGS_ARCHIVE } from '../../../records/booking';
import { setScene, settled } from '../../testing';
import { ReportBookingsService } from './reportBookings.service';

const day = (date: number) => new Date(2026, 5, date);

test('filters narrow the archive one after the other, by times strictly between their ends', async () => {
  const archived = (id: string, sentAt: number, startTime: number, paidAt: number | null) => ({
    [`${BOOKINGS_ARCHIVE}/of-${id}`]: { id, sentAt: day(sentAt), startTime: day(startTime), paidAt: paidAt && day(paidAt) },
  });
  await setScene({ ...archived('c', 3, 12, 12), ...archived('a', 1, 10, 11), ...archived('b', 2, 11, null) }, { roles: ['manager'] });
  const report = TestBed.inject(ReportBookingsService);
  await settled();
  const left = () => report.filteredBookings.map(({ id }) => id).join('');
  expect([report.archivedBookingsLoaded, left()]).toEqual([true, 'abc']);
  Object.assign(report, { startAtStartDate: day(10), startAtEndDate: day(13) });
  report.filterBookingsByStartTimeDates();
  expect(left()).toBe('bc');
  Object.assign(report, { paidAtStartDate: day(1), paidAtEndDate: day(20) });
  report.filterBookingsByPaidAtDates();
  expect([left(), report.numberInFilteredBookingsArray, report.activeFilters]).toEqual(['c', 1, ['startAt', 'paidAt']]);
  report.resetFilters();
  expect([left(), report.activeFilters, report.paidAtEndDate]).toEqual(['abc', [], null]);
});
