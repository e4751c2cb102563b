import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import type { CardSource } from '../../../records/payment';
import { LOCATION } from '../../../records/location';
import { userPath } from '../../../records/user';
import { Database } from '../../services/database/database.service';
import { CardWalletService } from '../../services/payment/card-wallet.service';
import { setScene, settled, type Options, type Stored } from '../../testing';
import { BookingPaymentPageModule } from '../booking-payment/booking-payment.module';
import { BookingPaymentPage } from '../booking-payment/booking-payment.page';
import type { PaymentSheet } from '../payment-sheet/payment-sheet';
import { CheckoutPaymentConfirmPageModule } from './checkout-payment-confirm.module';
import { CheckoutPaymentConfirmPage } from './checkout-payment-confirm.page';

const card: CardSource = { id: 'card_1', object: 'card', brand: 'Visa', last4: '4242', exp_month: 4, exp_year: 2030 };
const customer = { id: 'cus_1', default_source: card.id, sources: { data: [card] } };
const another: CardSource = { ...card, id: 'card_2', last4: '4444' };
const fees = { applyPaymentSurchage: true, surchage: 0.3, applyPaymentPercentage: true, percentage: 10, tipSuggestions: [10, 15] };

async function sheet(
  inputs: object,
  cloud: Options['cloud'] = {},
  own: string | null = 'cus_1',
  settings = {},
  type: Type<PaymentSheet> = CheckoutPaymentConfirmPage,
) {
  const stored: Stored = {
    [CHECKOUT_SETTINGS.path]: { ...CHECKOUT_SETTINGS.blank(), ...settings },
    [userPath('anna')]: { stripeCustomerId: own, activeLocation: 'north' },
    [`${LOCATION.path}/north`]: { name: 'north', currency: 'nzd' },
  };
  const { said } = await setScene(stored, { cloud: { '/customer/': () => customer, ...cloud } }, [
    CheckoutPaymentConfirmPageModule,
    BookingPaymentPageModule,
  ]);
  const fixture = TestBed.createComponent(type);
  const meta = { type: 'product', location: 'north', uid: 'anna' };
  const given = { label: 'Order', amount: 20, meta, ...inputs };
  for (const [name, value] of Object.entries(given)) fixture.componentRef.setInput(name, value);
  fixture.autoDetectChanges();
  await fixture.whenStable();
  const page = fixture.componentInstance;
  const closed: unknown[][] = [];
  vi.spyOn(page.result, 'close').mockImplementation(async (...answer) => void closed.push(answer));
  const text = () => {
    fixture.detectChanges();
    return (fixture.nativeElement as HTMLElement).textContent!.replace(/\s+/g, ' ').trim();
  };
  const button = (name: string) => {
    const buttons = [...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLIonButtonElement>('ion-button')];
    return buttons.find(({ textContent }) => textContent!.includes(name))!;
  };
  const press = (name: string) => {
    button(name).click();
    return settled();
  };
  const write = (value: string) =>
    (fixture.nativeElement as HTMLElement).querySelector('ion-input')!.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
  return { page, said, closed, text, button, press, write };
}

test('shows fees and tips as they are switched on, and charges whole cents', async () => {
  const bodies: object[] = [];
  const charge = (body: { amount: number }) => {
    bodies.push(body);
    return { id: 'ch_1', amount: body.amount };
  };
  const { page, text, closed } = await sheet({}, { '/charges/': charge }, 'cus_1', fees);
  expect(text()).toContain('Order$20Fees$2.3Add Tip?10%15%$0Total$22.3Manage Cards Pay with Visa 4242');
  page.setTip(10);
  page.setTip(15);
  expect(text()).toContain('15%$3.35Total$25.65');
  await page.payWith(card);
  const meta = { type: 'product', location: 'north', uid: 'anna' };
  const sale = { inappFeesApplied: 2.3, tip: 3.35 };
  expect(bodies).toMatchObject([{ amount: 2565, currency: 'nzd', sourceId: 'card_1', meta, sale }]);
  expect(closed).toEqual([['successful', { card, price: 25.65, inappFeesApplied: 2.3, tip: 3.35, charge: { id: 'ch_1', amount: 2565 } }]]);
});

test('staff charge the card of a customer, less a discount, and try again after a refusal', async () => {
  const meta = { type: 'product', location: 'north', uid: 'ben' };
  const answers = [new Error('Your card was declined.'), null];
  const amounts: unknown[] = [];
  const { page, text, button, said, closed, write } = await sheet(
    { amount: 50, meta, postPay: true },
    {
      '/retrieveSubordinateCustomer/': () => customer,
      '/chargeSubordinateCustomer/': ({ uid, amount }: { uid: string; amount: number }) => {
        amounts.push([uid, amount]);
        const refusal = answers.shift();
        if (refusal) throw refusal;
        return { id: 'ch_1' };
      },
    },
  );
  const asked = ['98', '7,5', '150', '10%'].map((percent) => {
    write(percent);
    expect(text()).toMatch(/^Post Pay.*Pay with Visa 4242/);
    return [page.price, button('4242').disabled];
  });
  expect(asked).toEqual([
    [1, true],
    [46.25, false],
    [0, true],
    [45, false],
  ]); // nobody can be charged $1
  await page.payWith(card);
  expect([said, closed, page.price]).toEqual([['Payment Error: Your card was declined.'], [], 45]);
  await Promise.all([page.payWith(card), page.payWith(card)]); // a double tap
  expect([amounts, closed.length]).toEqual([
    [
      ['ben', 4500],
      ['ben', 4500],
    ],
    1,
  ]);
});

test('a charge that was made before, and whose answer was lost, is what was paid', async () => {
  const { page, closed } = await sheet({ paidFor: '1' }, { '/charges/': () => ({ id: 'ch_1', amount: 2230 }) });
  await page.payWith(card);
  expect(closed).toMatchObject([['successful', { price: 22.3, charge: { id: 'ch_1' } }]]);
});

test('a booking is paid without a discount, and staff give no tip for its customer', async () => {
  const cloud = { '/retrieveSubordinateCustomer/': () => customer, '/charges/': () => ({ id: 'ch_1', amount: 2310 }) };
  const own = await sheet({ label: 'Booking', paidFor: '1' }, cloud, 'cus_1', { tipSuggestions: [10] }, BookingPaymentPage);
  expect(own.text()).toBe('PaymentBooking$20Fees$0Add Tip?10%$0Total$20Manage Cards Pay with Visa 4242');
  await own.page.payWith(card); // an earlier try, with a tip
  expect(own.closed).toMatchObject([['successful', { price: 23.1, tip: 3.1 }]]);
  TestBed.resetTestingModule();
  const staff = await sheet({ label: 'Booking', postPay: true }, cloud, 'cus_1', { tipSuggestions: [10] }, BookingPaymentPage);
  expect(staff.text()).toBe('Post PayBooking$20Fees$0Total$20 Pay with Visa 4242');
});

test('staff without a payment account see no cards of the customer until the wallet has made them one', async () => {
  const { page } = await sheet({ postPay: true }, { '/retrieveSubordinateCustomer/': () => customer }, null);
  expect([page.loading, page.cards]).toEqual([false, []]);
  const makeAccount = () => TestBed.inject(Database).update(userPath('anna'), { stripeCustomerId: 'cus_2' });
  vi.spyOn(TestBed.inject(CardWalletService), 'openCardWallet').mockImplementation(makeAccount);
  await page.cardSettings();
  expect(page.cards).toEqual([card]);
});

test('what is stored before it is paid decides whether the sheet closes', async () => {
  const pay = vi.fn().mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  const { press, closed } = await sheet({ pay }, { '/customer/': () => ({ ...customer, sources: { data: [card, another] } }) });
  await press('4444');
  expect(closed).toEqual([]);
  await press('4444');
  expect(closed).toEqual([[]]);
  expect(pay).toHaveBeenCalledWith({ card: another, price: 20, inappFeesApplied: 0, tip: 0 });
});
