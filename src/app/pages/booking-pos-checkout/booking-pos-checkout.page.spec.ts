import { inject, provideEnvironmentInitializer } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { BOOKABLE, NEW_ITEMS } from '../../../records/bookable';
import type { Booking } from '../../../records/booking';
import { CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { DEFAULT_PHOTO } from '../../../records/user';
import { blankForm, newBookings } from '../../../rules/booking';
import { priceLines } from '../../../rules/booking-price';
import { OWN_SOURCE } from '../../services/database/database.service';
import { OrderService } from '../../services/order/order.service';
import { showPage } from '../../testing';
import { BookingPosCheckoutPageModule } from './booking-pos-checkout.module';
import { BookingPosCheckoutPage } from './booking-pos-checkout.page';

test('staff book for a guest, and try again when it was refused', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const yoga = { ...BOOKABLE.blank(), id: 'yoga', rewardPrograms: ['club'], rewardStamps: 2 };
  const form = { ...blankForm(yoga), lines: priceLines([{ ...NEW_ITEMS.event('a'), price: 12 }], 1, null) };
  const place = { id: 'north', openingHoursTz: 'UTC' };
  const [booking] = newBookings(form, { uid: 'anna', firstName: 'anna' }, { onStatusBookingNotification: [] }, place, new Date());
  const { page, said, went, database } = await showPage(
    BookingPosCheckoutPageModule,
    BookingPosCheckoutPage,
    {},
    { [CHECKOUT_SETTINGS.path]: { ...CHECKOUT_SETTINGS.blank(), instorePaymentMethods: ['cash'] } },
    {
      roles: ['staff'],
      inputs: { booking: { ...booking, id: 'b1' } },
      providers: [provideEnvironmentInitializer(() => void inject(OrderService))],
    },
  );
  vi.spyOn(page.result, 'close').mockResolvedValue();
  vi.spyOn(TestBed.inject(OWN_SOURCE), 'transaction').mockRejectedValueOnce(new Error('Refused.'));
  page.paymentMethod.set('cash');
  await page.submit();
  expect(said).toEqual(['An error occurred. booking was not added. Please try again.']);
  await page.submit();
  const guest = { uid: null, firstName: null, photo: DEFAULT_PHOTO, mode: 'pos', paid: true, paymentMethod: 'cash', paymentAmount: 12 };
  expect(database.readList<Booking>('bookings')).toMatchObject([{ id: 'b1', ...guest }]);
  expect([database.readList('users/anna/bookings'), went, said.at(-1)]).toEqual([
    [],
    ['/bookables'],
    'Added Booking: POS Mode: Booking was added',
  ]);
});
