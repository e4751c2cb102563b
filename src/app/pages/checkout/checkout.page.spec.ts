import type { Type } from '@angular/core';
import { By } from '@angular/platform-browser';

import { blankStatus, CHECKOUT_SETTINGS, type CheckoutSettings } from '../../../records/checkout-settings';
import { blankDiscountCode } from '../../../records/discount-code';
import { LOCATION } from '../../../records/location';
import { type CartItem, cartPath, type CartProduct } from '../../../records/order';
import { PUBLISHABLE_KEY } from '../../../records/payment';
import { PRODUCT } from '../../../records/product';
import { REWARD_PROGRAM, rewardCountsPath } from '../../../records/reward-program';
import { userPath } from '../../../records/user';
import { newLine } from '../../../rules/cart';
import { type Options, settled, showPage } from '../../testing';
import { CartLinesComponent } from './cart-lines.component';
import { CheckoutPageModule } from './checkout.module';
import { CheckoutPage } from './checkout.page';
import { OrderChoicesComponent } from './order-choices.component';
import { OrderTotalComponent } from './order-total.component';

const mat: CartProduct = { ...PRODUCT.blank(), id: 'mat', title: 'yoga mat', price: 10, options: [] };

const inStock = ({ cart }: { cart: CartItem[] }) => cart.map((line) => ({ ...line, valid: true, verified: true }));

async function show(settings: Partial<CheckoutSettings> = {}, options: Options = {}, more = {}) {
  const scene = await showPage(
    CheckoutPageModule,
    CheckoutPage,
    {},
    {
      [CHECKOUT_SETTINGS.path]: {
        ...CHECKOUT_SETTINGS.blank(),
        orderStatus: [{ ...blankStatus(), name: 'received' }],
        allowedPaidOrderingGroups: ['all'],
        allowedUnpaidOrderingGroups: ['all'],
        ...settings,
      },
      [`${LOCATION.path}/north`]: { ...LOCATION.blank(), name: 'north' },
      [userPath('anna')]: { activeLocation: 'north' },
      [PUBLISHABLE_KEY]: { publishableKey: 'key' },
      [`${cartPath('anna')}/1`]: newLine(mat, 2),
      ...more,
    },
    { ...options, cloud: { '/product/inventory': inStock, ...options.cloud } },
  );
  const part = <T>(type: Type<T>) => scene.fixture.debugElement.query(By.directive(type)).componentInstance as T;
  return { ...scene, part };
}

test('a closed shop shows its hours alone, unless it sells at any hour', async () => {
  const closed = { [`${LOCATION.path}/north`]: { ...LOCATION.blank(), name: 'north', applyOpeningHours: true, openingHours: [] } };
  const { page, text, database } = await show({}, {}, closed);
  for (const activeLocation of ['deleted', 'north']) {
    await database.update(userPath('anna'), { activeLocation });
    await settled();
    Object.assign(page['hours'], { open: false });
    expect(text()).toContain("We're Closed");
    expect(text()).not.toContain('Yoga Mat');
  }
  page.location!.applyOpeningHours = false;
  expect(text()).toContain('Yoga Mat (2) $20');
});

test('offers a reward, a code for the line or one for the order, never two of them', async () => {
  const points = {
    ...REWARD_PROGRAM.blank(),
    rewardProgramAssetConfigs: [{ type: 'claimer', claimerAssetType: 'product', selectedAssetId: 'mat', claimCost: 3, claimDiscount: 100 }],
  };
  const codes = [
    { ...blankDiscountCode(), code: 'HALF', percentage: 50 },
    { ...blankDiscountCode(), code: 'MAT', name: 'Mats', type: 'fixed' as const, fixedDiscount: 4, onlyProduct: 'mat' },
  ];
  const { page, text, world, said, part } = await show(
    { allowDiscountCheckout: true, discountCodes: codes, allowedUnpaidOrderingGroups: [] },
    {},
    {
      [`${REWARD_PROGRAM.path}/points`]: points,
      [rewardCountsPath('anna')]: { points: 6 },
    },
  );
  const edit = async (choice: string, code?: string) => {
    world.answers = { 'Edit "yoga mat"': choice, 'Please enter your discount code below': { code } };
    await part(CartLinesComponent).manageOrderItem(page.order.cart[0]);
    return text();
  };
  expect(text()).toContain('(claim 6 points?)');
  expect(text()).toMatch(/Pay Now$/);
  expect(await edit('Claim Reward')).toMatch(/\(claiming 6 points\)\(\$20\) \$0 Notes.*\$0 ?Send$/); // there is nothing to pay
  await edit('Remove Reward');
  expect(await edit('Discount', 'HALF')).toContain('$20');
  expect(said.at(-1)).toBe('This code is not for individual products. Please try again');
  expect(await edit('Discount', 'MAT')).toMatch(/\(dc: mats\).*\$16 Notes/);
  expect(await edit('Remove Discount')).toContain('Press to add order discount code.');
  world.answers = { 'Please enter your discount code below': { code: 'HALF' } };
  await part(OrderChoicesComponent).claimDiscountCode();
  expect(text()).toMatch(/Yoga Mat \(2\) ?\$20 ?Discount ?Code: HALF. percentage: 50 ?- \$10/);
  await part(OrderChoicesComponent).removeDiscountCode();
  expect(page.order.total).toBe(20);
});

test.each([
  ['2.5', 25, undefined],
  ['0', 20, 'Invalid quantity entered. Please try again.'],
  ['', 20, 'Invalid quantity entered. Please try again.'],
])('a quantity of "%s" makes %d', async (quantity, total, told) => {
  const { page, said, part } = await show({}, { answers: { 'Adjust Quantity': { quantity } } });
  await part(CartLinesComponent).adjustQuantity(page.order.cart[0]);
  await settled();
  expect([page.order.total, said[1]]).toEqual([total, told]);
});

test('sends an order once, after the customer has added the card that the store asks for', async () => {
  const cards = [[], [], [{}]];
  const { database, said, world, part } = await show(
    { reqCardOnAccountForSend: true, reqCardOnAccountMessage: 'We need a card.' },
    { answers: { 'Add Card': 'Add Card' }, cloud: { '/customer/': () => ({ sources: { data: cards.shift() } }) } },
  );
  await Promise.all([part(OrderTotalComponent).sendUnpaidHandler(), part(OrderTotalComponent).sendUnpaidHandler()]);
  await settled();
  expect(database.readList('orders')).toMatchObject([{ price: 20, paid: false, status: 'received' }]);
  expect([said, world.opened.map((modal) => modal.page)]).toEqual([
    ['Add Card: We need a card.', 'Add Card: We need a card.'],
    ['CardManagerWebPage', 'CardManagerWebPage'],
  ]);
});

test('a payment sheet that is out of date orders nothing', async () => {
  const { page, world, database, said, part } = await show();
  await part(OrderTotalComponent).paymentConfirmation();
  const { pay } = world.opened[0].inputs as { pay: (payment: object) => Promise<boolean> };
  await page.order.addToOrder(mat);
  expect(await pay({ price: 20 })).toBe(true);
  expect([database.readList('orders'), said]).toEqual([[], ['Your cart has changed. Please check it and try again.']]);
});
