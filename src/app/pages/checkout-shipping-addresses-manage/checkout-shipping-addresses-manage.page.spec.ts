import { TestBed } from '@angular/core/testing';

import { blankAddressConfig, CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { blankShippingAddress, shippingAddressesPath, type ShippingAddress } from '../../../records/order';
import { setScene, settled } from '../../testing';
import { CheckoutShippingAddressesManagePageModule } from './checkout-shipping-addresses-manage.module';
import { CheckoutShippingAddressesManagePage } from './checkout-shipping-addresses-manage.page';

async function open(inputs: object, config: object | null, answers = {}) {
  const path = shippingAddressesPath('anna');
  const stored = { [`${path}/home`]: { ...blankShippingAddress(), streetAddress: 'Home Street', default: true } };
  const settings = { [CHECKOUT_SETTINGS.path]: { ...CHECKOUT_SETTINGS.blank(), shippingAddressConfig: config } };
  const { database } = await setScene({ ...stored, ...settings }, { answers }, [CheckoutShippingAddressesManagePageModule]);
  const fixture = TestBed.createComponent(CheckoutShippingAddressesManagePage);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  fixture.autoDetectChanges();
  await settled();
  const page = fixture.componentInstance;
  vi.spyOn(page.result, 'close').mockResolvedValue();
  return { page, saved: () => database.readList<ShippingAddress>(path) };
}

test('a new address begins with the defaults of the store and takes a point of the map', async () => {
  const config = { ...blankAddressConfig(), cityDefault: 'Melbourne', city: false };
  const answers = { Location: 'Choose', FormItemLocationPickerPage: { role: 'set', data: { lat: -37.5, lng: 145 } } };
  const { page, saved } = await open({ mode: 'add' }, config, answers);
  expect(page.fields.map(({ label }) => label)).toEqual(['Address', 'Postcode']);
  await page.inputLocation();
  page.addShippingAddress();
  await settled();
  const added = saved().find(({ id }) => id !== 'home');
  expect(added).toMatchObject({ city: 'Melbourne', postcode: null, country: 'australia', location: '-37.5,145', default: false });
});

test('a saved address keeps what the form does not show, and can be deleted', async () => {
  const subjectAddress = { ...blankShippingAddress(), id: 'home', streetAddress: 'Home Street', default: true };
  const { page, saved } = await open({ mode: 'edit', subjectAddress }, blankAddressConfig());
  page.address.streetAddress = 'Other Street';
  page.editShippingAddress();
  await settled();
  expect(saved()).toMatchObject([{ id: 'home', streetAddress: 'Other Street', default: true }]);
  page.deleteShippingAddress();
  await settled();
  expect(saved()).toEqual([]);
});
