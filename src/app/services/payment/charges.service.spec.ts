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

test('whoever starts over while the bank gives no answer is told of his first payment though the server notes it later', async () => {
  const { database } = await setScene();
  vi.useFakeTimers();
  const lost = () => Promise.reject(new HttpErrorResponse({ status: 500 }));
  const pay = (id: string, send: () => Promise<never>) => TestBed.inject(Charges).once(booking(id), send);
  for (const id of ['1', '2']) {
    const unanswered = expect(pay(id, lost)).rejects.toThrow('you will not be charged twice');
    await vi.advanceTimersByTimeAsync(5000);
    await unanswered;
  }
  await database.replace('users/anna/bookings/1', paid);
  const send = vi.fn();
  await expect(pay('2', send)).rejects.toThrow('Your earlier payment has arrived.');
  expect(send).not.toHaveBeenCalled();
});

test('whoever reads of his earlier payment as the server finds it can pay for more right after', async () => {
  const { database } = await setScene();
  const pay = (id: string, send: () => Promise<never>) => TestBed.inject(Charges).once(booking(id), send);
  void pay('1', () => new Promise(() => {}));
  const found = pay('2', async () => {
    await database.replace('users/anna/bookings/1', paid);
    throw new HttpErrorResponse({ status: 409 });
  });
  await expect(found).rejects.toThrow('Your earlier payment has arrived.');
  await expect(pay('2', vi.fn().mockResolvedValue({ id: 'ch_2' }))).resolves.toEqual({ id: 'ch_2' });
});

test('a payment is remembered also by the next version of the app', async () => {
  localStorage.setItem('unansweredCharges', '[["users/anna/bookings/1","anna"]]');
  await setScene({ 'users/anna/bookings/1': paid });
  await expect(TestBed.inject(Charges).once(booking('2'), vi.fn())).rejects.toThrow('Your earlier payment has arrived.');
});

test('whoever has paid at the counter instead is not told of a payment by card', async () => {
  const { database } = await setScene();
  void TestBed.inject(Charges).once(booking('1'), () => new Promise(() => {}));
  await database.replace('users/anna/bookings/1', { ...paid, chargeId: '' });
  const charge = { id: 'ch_2' };
  await expect(TestBed.inject(Charges).once(booking('2'), vi.fn().mockResolvedValue(charge))).resolves.toEqual(charge);
});
