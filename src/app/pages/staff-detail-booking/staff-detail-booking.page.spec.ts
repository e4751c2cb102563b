import { HttpErrorResponse } from '@angular/common/http';
import { inject, provideEnvironmentInitializer } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { BOOKABLE, NEW_ITEMS } from '../../../records/bookable';
import { type Booking, bookingCopies, BOOKINGS, BOOKINGS_ARCHIVE } from '../../../records/booking';
import { CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { blankForm, newBookings } from '../../../rules/booking';
import { priceLines } from '../../../rules/booking-price';
import { DAY } from '../../../rules/duration';
import { AuthService } from '../../services/auth/auth.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';
import { type Options, settled, showPage } from '../../testing';
import { StaffDetailBookingPageModule } from './staff-detail-booking.module';
import { StaffDetailBookingPage } from './staff-detail-booking.page';

const start = new Date(Date.now() + 3 * DAY);
const terms = { allowUserCancel: true, allowUserRedeem: true, allowUserMarkPaid: true, inappPayment: 'optional' } as const;
const yoga = { ...BOOKABLE.blank(), ...terms, id: 'yoga', name: 'yoga', type: 'recurring' } as const;
const lesson = { ...NEW_ITEMS.recurring('a'), name: 'evening', price: 20, startTime: start, endTime: start };
const [made] = newBookings(
  { ...blankForm(yoga), lines: priceLines([lesson], 1, null) },
  { uid: 'anna', firstName: 'anna', lastName: 'lee', email: 'anna@quellon.test' },
  { onStatusBookingNotification: [] },
  { id: 'north', openingHoursTz: 'UTC' },
  new Date(),
);
const byCard: Partial<Booking> = { paid: true, paidAt: new Date(), paymentMethod: 'stripe', chargeId: 'ch_1', paymentAmount: 20 };

async function open(more: Partial<Booking> = {}, options: Options = {}, stored: object = {}) {
  const booking = { ...made, id: 'b1', ...more };
  const copies = Object.fromEntries(bookingCopies(booking).map((path) => [path, booking]));
  const settings = { [CHECKOUT_SETTINGS.path]: { ...CHECKOUT_SETTINGS.blank(), instorePaymentMethods: ['cash'] } };
  const choose = () => {
    const detail = inject(UserDetailService);
    inject(AuthService).account.subscribe((uid) => uid && (detail.selectedBooking = booking));
  };
  const providers = [provideEnvironmentInitializer(choose)];
  const shown = await showPage(
    StaffDetailBookingPageModule,
    StaffDetailBookingPage,
    {},
    { ...settings, ...copies, ...stored },
    { ...options, providers },
  );
  const rows = () => {
    const { selectedBooking } = TestBed.inject(UserDetailService);
    return selectedBooking ? shown.page.rows(selectedBooking).map(({ text }) => text) : [];
  };
  const press = async (row: string) => {
    const { selectedBooking } = TestBed.inject(UserDetailService);
    await shown.page.rows(selectedBooking as Booking).find(({ text }) => text === row)!.run!();
    await settled();
  };
  return { ...shown, booking, rows, press, copies: () => bookingCopies(booking).map((path) => shown.database.read<Booking>(path)) };
}

const ACTS = /\?$|^Invoice$|Link$|Detail$/;
test.each<[string, Partial<Booking>, Options, string[]]>([
  ['his request', { status: 'request' }, {}, ['Invoice', 'Cancel?', 'Waitlist?', 'Redeem?', 'Redeem?', 'Pay?', 'Mark Paid?']],
  ['a paid one', { ...byCard, redeemed: true, staffAddedUrl: '/forms' }, {}, ['Invoice', 'Cancel?', 'To Staff Link']],
  ['a cancelled one', { status: 'cancelled', cancelledBy: 'staff' }, {}, ['Invoice']],
  [
    "a customer's, for staff",
    { uid: 'bo' },
    { roles: ['staff'] },
    ['Invoice', 'Cancel?', 'Redeem?', 'Redeem?', 'Mark Paid?', 'To User Detail'],
  ],
  ["a guest's, for staff", { uid: null }, { roles: ['staff'] }, ['Invoice', 'Cancel?', 'Redeem?', 'Redeem?', 'Mark Paid?']],
])('offers what can be done with %s', async (_, more, options, acts) => {
  const { rows } = await open(more, options);
  expect(rows().filter((text) => ACTS.test(text))).toEqual(acts);
});

test('begins by the clock of its place, which is named where the device shows another time', async () => {
  const { rows } = await open({ startTime: new Date('2027-03-07T04:05Z'), locationTimezone: 'Asia/Tokyo' });
  expect(rows()).toContain('Start Time: 1:05 PM 07/03/2027 JST');
});

test('cancels on both copies, then gives the money back; a refund that failed is told', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const asked: unknown[] = [];
  const refund = (body: object) => {
    asked.push(body);
    throw new Error('No.');
  };
  const { press, copies, said, rows } = await open(byCard, { cloud: { '/charges/refund': refund } });
  await press('Cancel?');
  expect(copies()).toMatchObject([{ status: 'cancelled', cancelledBy: 'user', refundedAmount: 0 }, { status: 'cancelled' }]);
  expect(asked).toMatchObject([{ chargeId: 'ch_1', refundAmount: 2000, bookingId: 'b1' }]);
  expect(said.slice(1)).toEqual([expect.stringMatching(/^Cancelled: .* was not refunded\. Please contact our staff/)]);
  expect(rows()).toContain('Cancelled By: User');
});

test('tells who cancels what he gets back', async () => {
  const { press, said } = await open(byCard, { cloud: { '/charges/refund': () => ({}) } });
  await press('Cancel?');
  expect(said.at(-1)).toContain('$20 goes back to your card.');
});

test('tells who hears nothing of his money that it is not known yet', async () => {
  const refund = () => {
    throw new HttpErrorResponse({ status: 0 });
  };
  const { press, said } = await open(byCard, { cloud: { '/charges/refund': refund } });
  vi.useFakeTimers();
  const pressed = press('Cancel?');
  await vi.advanceTimersByTimeAsync(5000);
  vi.useRealTimers();
  await pressed;
  expect(said.at(-1)).toMatch(/^Cancelled: .* no answer about your money yet/);
});

test('a booking that has begun stays as it is', async () => {
  const { press, copies, said } = await open({ startTime: new Date(Date.now() - DAY) });
  await press('Cancel?');
  expect([said, copies()[0]?.status]).toEqual([['Unavailable: This booking has passed. Cannot cancel past bookings.'], 'confirmed']);
});

test('says what was noted only once it is stored, and asks no card for what has been paid meanwhile', async () => {
  const { press, page, said, copies, world, database, booking } = await open();
  await press('Mark Paid?');
  expect([said.at(-1), copies()[1]]).toMatchObject(['Marked: Paid: Booking marked as paid viacash', { paid: true, paymentAmount: 20 }]);
  await page.payBooking(booking);
  await expect((world.opened[0].inputs['check'] as () => Promise<void>)()).rejects.toThrow('in the meantime');
  vi.spyOn(console, 'error').mockImplementation(() => {});
  for (const path of bookingCopies(booking)) await database.remove(path);
  await page.redeemBooking(booking);
  expect(said.at(-1)).toMatch(/^Error: Not redeemed/);
});

test('shows nothing of a copy that no app of ours wrote', async () => {
  const { text, rows } = await open({}, {}, { 'users/anna/bookings/b1': { id: 'b1', uid: 'anna', bookable: 7, startTime: 'soon' } });
  expect([rows(), text()]).toEqual([[], expect.stringMatching(/Booking DetailNone$/)]);
});

test.each([
  ['a guest', null],
  ['a customer whose account is gone', 'bo'],
])('the booking of %s follows what staff do with it, into the archive', async (_, uid) => {
  const { database, booking, text } = await open({ uid }, { roles: ['staff'] });
  await database.remove(`users/${uid}/bookings/b1`);
  await database.replace(`${BOOKINGS}/b1`, { ...booking, status: 'confirmed' });
  await settled();
  expect(text()).toContain('confirmed');
  await database.replace(`${BOOKINGS_ARCHIVE}/a1`, { ...booking, status: 'completed' });
  await database.remove(`${BOOKINGS}/b1`);
  await settled();
  expect(text()).toContain('completed');
});
