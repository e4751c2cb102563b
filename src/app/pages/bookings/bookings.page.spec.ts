import { TestBed } from '@angular/core/testing';

import { HOUR } from '../../../rules/duration';
import { deviceZone, show } from '../../../rules/time';
import { UserDetailService } from '../../services/userDetail/userDetail.service';
import { showPage } from '../../testing';
import { BookingsPageModule } from './bookings.module';
import { BookingsPage } from './bookings.page';

const inHours = (hours: number) => new Date(Date.now() + hours * HOUR);
const booking = (id: string, hours: number, more = {}) => ({
  [`users/anna/bookings/${id}`]: {
    ...{ bookableName: id, number: 1, status: 'confirmed', startTime: inHours(hours), bookable: {}, bookableItem: {} },
    ...more,
  },
});

test('lists the next booking first and the latest of those that are over, each by the clocks of here and there', async () => {
  const past = Object.assign({}, ...Array.from({ length: 30 }, (_, day) => booking(`past ${day}`, -1 - 24 * day)));
  const here = { locationTimezone: deviceZone() };
  const stored = {
    ...past,
    ...booking('later', 48),
    ...booking('nonsense', 1, { bookable: null }),
    ...booking('next', 2, { number: 3, status: 'request', locationTimezone: 'Asia/Tokyo' }),
  };
  const { page, text, went } = await showPage(BookingsPageModule, BookingsPage, {}, { ...stored, ...booking('soon', 3, here) });
  expect(page.myCurrentBookings.map(({ bookableName }) => bookableName)).toEqual(['next', 'soon', 'later']);
  expect([page.myPastBookings.length, page.myPastBookings[0].bookableName]).toEqual([25, 'past 0']);
  const [next, soon] = page.myCurrentBookings;
  expect(text()).toContain(`Next (3) - Request${show(next.startTime, 'ownZone')}${show(next.startTime, 'ownZone', 'Asia/Tokyo')}`);
  expect(text()).toContain(`Soon - Confirmed${show(soon.startTime, 'own')}Later`);
  page.displayBooking(next);
  expect([TestBed.inject(UserDetailService).selectedBooking?.id, went.at(-1)]).toEqual(['next', '/staffDetailBooking']);
});

test('says so when there are none', async () => {
  const { text } = await showPage(BookingsPageModule, BookingsPage);
  expect(text()).toContain('None');
});
