import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';

import type { Booking } from '../../../records/booking';
import type { CardPayment, Sale } from '../../../records/cloud-routes';
import { setScene } from '../../testing';
import { Charges } from './charges.service';

const paid = { paid: true, chargeId: 'ch_1', paymentAmount: 21.5 };

const booking = (id: string, amount = 2150): CardPayment => ({
  ...{ amount, currency: 'aud', sourceId: 'card_1', meta: { type: 'booking', location: 'north', uid: 'anna' }, paidFor: id },
  sale: { records: [{ id } as Booking], inappFeesApplied: 0, tip: 0 } satisfies Sale,
});

afterEach(() => {
  localStorage.clear();
  vi.useRealTimers();
});

test.each([0, 500])('a payment that ended with %i is found on the record that the server has stored', async (status) => {
  const { database } = await setScene();
  const charge = TestBed.inject(Charges).once(booking('1'), () => Promise.reject(new HttpErrorResponse({ status })));
  await database.replace('users/anna/bookings/1', paid);
  expect(await charge).toEqual({ id: 'ch_1', amount: 2150 });
});

test('whoever reloads the app before the answer is told of his payment before he pays again', async () => {
  const { database } = await setScene();
  void TestBed.inject(Charges).once(booking('1'), () => new Promise(() => {}));
  await database.replace('users/anna/bookings/1', paid);
  TestBed.resetTestingModule();
  await setScene({ 'users/anna/bookings/1': paid });
  const send = vi.fn().mockResolvedValue({ id: 'ch_2', amount: 2150 });
  await expect(TestBed.inject(Charges).once(booking('2'), send)).rejects.toThrow('Your earlier payment has arrived.');
  expect(send).not.toHaveBeenCalled();
  expect(await TestBed.inject(Charges).once(booking('2'), send)).toMatchObject({ id: 'ch_2' });
});
