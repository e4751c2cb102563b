import { CHECKOUT_SETTINGS } from '../records/checkout-settings';
import { blankDiscountCode } from '../records/discount-code';
import { blankOrder, blankShippingAddress } from '../records/order';
import { newRewardRule, REWARD_PROGRAM } from '../records/reward-program';
import { SHIPPING_METHOD } from '../records/shipping-method';
import { withClaim, withCode } from './cart';
import type { ShippingChoice } from './checkout';
import { joinedGroups, newOrder, purchaseAction, routeAfter, unitsOfPurchase } from './purchase';
import { cartLine } from './testing';
import { cartTotals } from './totals';

const now = new Date('2026-05-01T10:00:00Z');
const shipping: ShippingChoice = { method: SHIPPING_METHOD.blank(), address: blankShippingAddress() };

describe('a purchase', () => {
  it('becomes an order with every field, and tax at the rate of the location', () => {
    const cart = [cartLine(30, 1), cartLine(20, 1, { gst: 'notApplicable' })];
    const code = { ...blankDiscountCode(), percentage: 10 };
    const basket = { cart, totals: cartTotals(cart, code, null), code, shipping, notes: 'Ring twice' };
    const payment = { status: 'new', price: 45, paid: false, paymentType: null, chargeId: null, inappFeesApplied: 0, tipIncluded: 0 };
    const location = { id: 'north', taxRate: 15 };
    const order = newOrder({ uid: 'ann', email: 'ann@example.com' }, basket, payment, CHECKOUT_SETTINGS.blank(), location, now);
    expect(order).toEqual({
      ...blankOrder(now),
      ...payment,
      uid: 'ann',
      email: 'ann@example.com',
      cart: [{ ...cart[0], tax: 4.5 }, cart[1]],
      notes: 'Ring twice',
      location: 'north',
      shippingMethod: shipping.method,
      shippingAddress: shipping.address,
      discountApplied: 5,
      taxIncluded: 2.5,
      discountCode: code,
    });
    const paid = newOrder({ uid: null }, basket, { ...payment, paid: true, paymentType: 'cash' }, CHECKOUT_SETTINGS.blank(), location, now);
    expect(paid.paidAt).toBe(now);
    expect([purchaseAction(order, 'ann'), purchaseAction(paid, null), purchaseAction(paid, 'ann')]).toEqual(['send', 'paid_cash', 'pos']);
  });

  it.each([
    [[null, null], '/thanks?mode=product'],
    [['/a', '/b', null], '/b'],
    [['/a', 'none'], null],
  ])('with the routes %s leads to %s', (routes, route) =>
    expect(routeAfter(routes.map((onPurchaseRoute) => cartLine(1, 1, { onPurchaseRoute })))).toBe(route),
  );

  it('lets its buyer join listed groups once', () => {
    const cart = [cartLine(1, 1, { addToGroup: ['gold', 'silver', 'staff'] }), cartLine(1, 1, { addToGroup: ['silver'] })];
    const groups = [{ id: 'silver' }, { id: 'gold' }, { id: 'bronze' }];
    expect(joinedGroups(cart, groups, (id) => id === 'gold')).toEqual([groups[0]]);
  });

  it('spends what was claimed and earns on undiscounted lines only', () => {
    const line = cartLine(10, 3, { rewardCost: 5, rewardStamps: 2, rewardPrograms: ['coffee'] });
    const rule = newRewardRule({ type: 'earner', earnerAssetType: 'product', selectedAssetId: 'shirt', earns: 4 });
    const club = { ...REWARD_PROGRAM.blank(), id: 'club', rewardProgramAssetConfigs: [rule] };
    expect(unitsOfPurchase([line, withClaim(line, 'coffee', 100), withCode(line, blankDiscountCode())], [club])).toEqual([
      { program: 'club', units: 12 },
      { program: 'coffee', units: 6 },
      { program: 'coffee', units: -15 },
    ]);
  });
});
