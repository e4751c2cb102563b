import { TestBed } from '@angular/core/testing';
import { inject, provideEnvironmentInitializer } from '@angular/core';

import { blankStatus, CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { LOCATION } from '../../../records/location';
import { cartPath, type Order } from '../../../records/order';
import { PRODUCT } from '../../../records/product';
import { blankUser, userPath } from '../../../records/user';
import { newLine } from '../../../rules/cart';
import { OrderService } from '../../services/order/order.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { settled, showPage } from '../../testing';
import { CheckoutPosSubmitPageModule } from './checkout-pos-submit.module';
import { CheckoutPosSubmitPage } from './checkout-pos-submit.page';

const ben = { ...blankUser('ben', 'ben@quellon.test', new Date(0)), firstName: 'ben', lastName: 'okafor' };
const settings = {
  ...CHECKOUT_SETTINGS.blank(),
  orderStatus: [{ ...blankStatus(), name: 'received' }],
  instorePaymentMethods: ['cash'],
};

async function open(answers = {}) {
  const cloud = { '/product/inventory': ({ cart }: { cart: object[] }) => cart.map((line) => ({ ...line, valid: true, verified: true })) };
  const line = newLine({ ...PRODUCT.blank(), id: 'mat', options: [] }, 1);
  const stored = {
    [CHECKOUT_SETTINGS.path]: settings,
    [`${LOCATION.path}/north`]: LOCATION.blank(),
    [userPath('ben')]: ben,
    [`${cartPath('anna')}/1`]: line,
  };
  // The side menu holds the cart, so the store's settings are there before any modal.
  const providers = [provideEnvironmentInitializer(() => void inject(OrderService))];
  const options = { roles: ['staff' as const], cloud, answers, providers };
  const shown = await showPage(CheckoutPosSubmitPageModule, CheckoutPosSubmitPage, {}, stored, options);
  const type = async (field: 'first name' | 'last name', value: string | null) => {
    const detail = { value, event: value === null ? undefined : new Event('input') };
    shown.element.querySelector(`ion-searchbar[placeholder="${field}"]`)!.dispatchEvent(new CustomEvent('ionInput', { detail }));
    await settled();
    return shown.text();
  };
  const press = async (icon: string) => {
    shown.element.querySelector<HTMLElement>(`ion-icon[name="${icon}"]`)!.click();
    await settled();
  };
  return { ...shown, type, press };
}

test('staff find a customer by name and order for him; a payment method makes the order paid', async () => {
  const { page, type, element, text, database } = await open();
  vi.spyOn(page.result, 'close').mockResolvedValue();
  expect(await type('first name', 'Benn')).toContain('no matching users found');
  expect(await type('first name', 'Ben ')).toContain('Ben Okafor');
  expect(await type('first name', null)).not.toContain('Ben Okafor');
  await type('last name', 'OKAFOR');
  [...element.querySelectorAll('ion-item')].find((row) => row.textContent?.includes('Ben Okafor'))!.click();
  expect(text()).toContain('ben@quellon.test');
  page.paymentType = 'cash';
  await page.postOrderSubmit();
  expect(database.readList<Order>('orders')).toMatchObject([{ uid: 'ben', status: 'received', paid: true, paymentType: 'cash' }]);
});

test('a guest has no account, and his order no copy', async () => {
  const guest = { firstName: 'Ada', lastName: 'Novak', email: 'ada@quellon.test', phone: '0491570156' };
  const { page, database } = await open({ 'Checkout POS': guest });
  vi.spyOn(page.result, 'close').mockResolvedValue();
  await page.guestUserDetails();
  await page.postOrderSubmit();
  expect(database.readList<Order>('orders')).toMatchObject([{ ...guest, uid: null, paid: false, paymentType: null }]);
});

test('a customer who is added is chosen; after a refusal the question comes again, with the reason and what was typed', async () => {
  const typed = { email: 'eve@quellon.test', password: 'secret1', firstName: 'Eve ', lastName: 'Lind', phone: '0491570157' };
  const { page, press, world, database } = await open({ 'Add User': typed });
  const asked = vi.spyOn(TestBed.inject(UiFeedbackService), 'prompt');
  const refused = 'The email address is already in use by another account.';
  world.cloud['/users/add'] = async ({ displayName }: { displayName: string }) => {
    if (asked.mock.calls.length === 1) throw new Error(refused);
    expect(displayName).toBe('eve lind');
    setTimeout(() => void database.replace(userPath('eve'), blankUser('eve', typed.email, new Date(0))));
    return { uid: 'eve' };
  };
  await press('person-add');
  await vi.waitFor(() => expect(page.selectedUser).toMatchObject({ uid: 'eve', firstName: 'eve', phone: typed.phone }));
  expect(asked).toHaveBeenLastCalledWith(
    'Add User',
    expect.arrayContaining([expect.objectContaining({ value: typed.email })]),
    'Ok',
    refused,
  );
  expect(database.read(userPath('eve'))).toMatchObject({ firstName: 'eve', lastName: 'lind' });
});
