import { CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { LOCATION } from '../../../records/location';
import { blankShippingAddress, shippingAddressesPath, type ShippingAddress } from '../../../records/order';
import { SHIPPING_METHOD } from '../../../records/shipping-method';
import { userPath } from '../../../records/user';
import { settled, showPage } from '../../testing';
import { CheckoutShippingSelectionsPageModule } from './checkout-shipping-selections.module';
import { CheckoutShippingSelectionsPage } from './checkout-shipping-selections.page';

const method = (name: string, more = {}) => ({ [`${SHIPPING_METHOD.path}/${name}`]: { ...SHIPPING_METHOD.blank(), name, ...more } });
const saved = (id: string, isDefault: boolean) => ({
  [`${shippingAddressesPath('anna')}/${id}`]: { ...blankShippingAddress(), streetAddress: `${id} street`, default: isDefault },
});

test('a method that needs no address brings that of the location, any other waits for one', async () => {
  const { page, text, database, said, world } = await showPage(
    CheckoutShippingSelectionsPageModule,
    CheckoutShippingSelectionsPage,
    {},
    {
      [CHECKOUT_SETTINGS.path]: { ...CHECKOUT_SETTINGS.blank(), shippingName: 'delivery' },
      [`${LOCATION.path}/north`]: { ...LOCATION.blank(), address: { ...LOCATION.blank().address, city: 'Preston' } },
      [userPath('anna')]: { activeLocation: 'north', lastName: 'ode' },
      ...method('pickup', { requiresAddress: false }),
      ...method('post', { index: 1, price: 9.5 }),
      ...method('members only', { requiredGroups: ['members'] }),
      ...saved('first', true),
      ...saved('second', false),
    },
  );
  const { shipping, order } = page;
  expect(shipping.selectedShippingAddress?.id).toBe('first');
  expect(text()).toMatch(/Delivery Methodpost - \$9.5 ?pickup - \$0$/);
  page.selectMethod(shipping.returnShippingMethodFromId('pickup'));
  expect(shipping.selectedShippingAddress).toMatchObject({ recipientName: 'anna ode', city: 'Preston' });
  expect(text()).toMatch(/Proceed$/);
  page.selectMethod(shipping.returnShippingMethodFromId('post'));
  expect([order.total, shipping.selectedShippingAddress]).toEqual([9.5, null]);
  expect(text()).not.toContain('Proceed');
  page.selectAddress('first');
  expect(text()).toContain('Proceed');
  await shipping.setDefault(shipping.shippingAddresses[1]);
  await settled();
  const defaults = database.readList<ShippingAddress>(shippingAddressesPath('anna')).map((address) => address.default);
  expect([defaults, shipping.selectedShippingAddress?.id, said]).toEqual([
    [false, true],
    'second',
    ['Set Default: Shipping Address: Default Shipping Address Set'],
  ]);

  const path = shippingAddressesPath('anna');
  page.selectAddress('first');
  await database.update(`${path}/first`, { city: 'Hobart' });
  await settled();
  expect(shipping.selectedShippingAddress).toMatchObject({ id: 'first', city: 'Hobart' });
  await database.replace(`${path}/third`, blankShippingAddress());
  world.answers['CheckoutShippingAddressesManagePage'] = { role: 'add', data: { id: 'third' } };
  await settled();
  await shipping.editAddress();
  expect(shipping.selectedShippingAddress?.id).toBe('third');

  shipping.shippingAddresses = [];
  expect(text()).toContain('Add a shipping address.');
  shipping.loadingAddresses = true; // as right after a sign-in
  expect(text()).not.toContain('Add a shipping address.');
});
