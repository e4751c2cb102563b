import 'cordova-plugin-purchase';
import { Capacitor } from '@capacitor/core';

import { blankStatus, CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { blankTracker } from '../../../records/inventory';
import { LOCATION } from '../../../records/location';
import { type CartItem, cartPath, type Order, ORDERS } from '../../../records/order';
import { PRODUCT, type Product } from '../../../records/product';
import { PRODUCT_OPTION } from '../../../records/product-option';
import { userPath } from '../../../records/user';
import { AppStore } from '../../services/device/app-store.service';
import { type Options, settled, showPage } from '../../testing';
import { MenuItemDetailsPageModule } from './menu-item-details.module';
import { MenuItemDetailsPage } from './menu-item-details.page';

const option = (id: string, price: number, category: string) => ({
  [`${PRODUCT_OPTION.path}/${id}`]: { ...PRODUCT_OPTION.blank(), id, name: id, price, category },
});
const show = (product: Partial<Product>, options: Options = {}) =>
  showPage(
    MenuItemDetailsPageModule,
    MenuItemDetailsPage,
    { pid: 'mat' },
    {
      [`${PRODUCT.path}/mat`]: { title: 'yoga mat', price: 10, basePrice: 10, options: ['gone', 'long', 'strap'], ...product },
      [`${LOCATION.path}/north`]: { ...LOCATION.blank(), id: 'north' },
      [userPath('anna')]: { activeLocation: 'north' },
      [CHECKOUT_SETTINGS.path]: { ...CHECKOUT_SETTINGS.blank(), orderStatus: [{ ...blankStatus(), name: 'received' }] },
      ...option('long', 2.5, 'length'),
      ...option('strap', 6, 'extras'),
    },
    options,
  );

test('prices the choice and puts it into the cart, then starts anew', async () => {
  const { page, text, database } = await show({ mandatoryCategorySelect: true, disallowMultiInCategorySelect: true });
  const product = page.menuItem as Product;
  const [length, extras] = page.categories;
  page.toggle(length);
  expect([page.lacksChoice(product), text()]).toEqual([true, expect.stringContaining("must make a selection for 'length' category")]);
  page.choose(product, length, ['long']);
  page.choose(product, extras, ['long', 'strap']);
  page.adjustQuantity(1);
  page.adjustQuantity(1);
  expect(text()).toMatch(/Quantity : 3 ?Length : long, ?Extras : strap, ?Price ?\$55.5 ?aud ?Add \(3\) To Order$/);
  await page.purchase(product);
  await settled();
  const [line] = database.readList<CartItem>(cartPath('anna'));
  expect([line.quantity, line.product.price, line.price]).toEqual([3, 18.5, 55.5]);
  expect(text()).toMatch(/Quantity : 1 ?Length ?Extras ?Price ?\$10 ?aud ?Add To Order$/);
});

test('keeps the choice when the product changes, and follows its stock, also for a customer whose location has closed', async () => {
  const { page, text, database } = await show({});
  page.choose(page.menuItem as Product, page.categories[0], ['long']);
  const inventoryTrackers = [{ ...blankTracker('t', 'north'), number: 1 }];
  await database.replace(`${PRODUCT.path}/mat`, {
    ...page.menuItem,
    options: ['long'],
    basePrice: 12,
    preMarkdownPrice: 15,
    inventoryTrackers,
  });
  await settled();
  expect(text()).toMatch(/Length : long, ?Price ?\$14.5 ?\$15 ?aud ?Inventory: Available ?Add To Order$/);
  page.adjustQuantity(1);
  expect(text()).toMatch(/Inventory: Not Available$/);
  await database.update(userPath('anna'), { activeLocation: 'closed' });
  await settled();
  expect(text()).toMatch(/aud ?Inventory: Not Available$/);
});

test.each<[string, Partial<Product>, string]>([
  ['restricted', { requiredGroups: ['members'], restrictedMessage: 'Members only.' }, 'Members only.'],
  ['unavailable here', { currentlyUnavailable: ['north'] }, 'Currently Unavailable'],
  ['for show', { type: 'display' }, 'aud'],
])('a product that is %s is not sold', async (_, product, last) => {
  const { text, element } = await show(product);
  expect(text().endsWith(last)).toBe(true);
  const button = element.querySelector<HTMLElement & { disabled: boolean }>('.orderbutton');
  expect(button?.disabled ?? true).toBe(true);
});

test("on a phone the app store's payment becomes an order, once", async () => {
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('android');
  vi.stubGlobal('prompt', () => 'Y'); // the plug-in's test store asks whether to pay
  vi.spyOn(AppStore.prototype, 'platform', 'get').mockReturnValue(CdvPurchase.Platform.TEST);
  const cloud = { '/product/inventory': ({ cart }: { cart: CartItem[] }) => cart.map((line) => ({ ...line, valid: true })) };
  const { element, text, database } = await show({ iapIdPlaystore: 'test-consumable', iapType: 'consumable' }, { cloud });
  const orders = () => database.readList<Order>(ORDERS).map(({ price, paid, paymentType }) => ({ price, paid, paymentType }));
  await vi.waitFor(() => expect(text()).toContain('$4.99 USD'), 5000);
  element.querySelector<HTMLElement>('.orderbutton')?.click();
  await vi.waitFor(() => expect(CdvPurchase.store.localTransactions[0]?.state).toBe('finished'), 5000);
  expect(orders()).toEqual([{ price: 10, paid: true, paymentType: 'iap' }]);
}, 10_000);
