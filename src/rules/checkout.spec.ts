import { CHECKOUT_SETTINGS } from '../records/checkout-settings';
import { blankShippingAddress } from '../records/order';
import { SHIPPING_METHOD } from '../records/shipping-method';
import { mayOrder, type ShippingChoice } from './checkout';

const shipping: ShippingChoice = { method: SHIPPING_METHOD.blank(), address: blankShippingAddress() };

describe('ordering', () => {
  it.each<[string, string[], boolean, ShippingChoice, boolean]>([
    ['everybody', ['all'], false, { method: null, address: null }, true],
    ['nobody', [], false, shipping, false],
    ['members', ['silver', 'gold'], false, shipping, true],
    ['others', ['silver'], false, shipping, false],
    ['everybody, but no address is chosen', ['all'], true, { ...shipping, address: null }, false],
    ['everybody, and shipping is chosen', ['all'], true, shipping, true],
  ])('is open to %s', (_name, groups, requireShippingSelection, choice, open) => {
    const settings = { ...CHECKOUT_SETTINGS.blank(), allowedPaidOrderingGroups: groups, requireShippingSelection };
    const inGroup = (id: string) => id === 'all' || id === 'gold';
    expect([mayOrder(settings, 'paid', choice, inGroup), mayOrder(settings, 'unpaid', choice, inGroup)]).toEqual([open, false]);
  });
});
