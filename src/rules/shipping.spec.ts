import { blankAddressConfig } from '../records/checkout-settings';
import { LOCATION } from '../records/location';
import { blankShippingAddress } from '../records/order';
import { SHIPPING_METHOD, type ShippingMethod } from '../records/shipping-method';
import { defaultAddress, keptAddress, offeredMethods, pickupAddress, shippingPrice } from './shipping';
import { cartLine } from './testing';

const method = (more: Partial<ShippingMethod> = {}): ShippingMethod => ({ ...SHIPPING_METHOD.blank(), id: 'post', price: 9, ...more });
const asking = (...prices: number[]) =>
  cartLine(10, 3, { adaptiveShipping: prices.map((price) => ({ shippingMethodId: 'post', locationId: '', price })) });

describe('shipping', () => {
  const adaptive = method({ overridePricingWithAdaptive: true, adaptivePriceMin: 5, adaptivePriceMax: 20 });
  const hurdle = method({ makeFreeIfOverPriceHurdle: true, freeShippingPriceHurdle: 50 });
  it.each([
    ['no method', null, [asking(7)], 10, 0],
    ['its own price', method(), [asking(7)], 10, 9],
    ['a sum between the bounds, once a line, first entries only', adaptive, [asking(7, 99), asking(5)], 10, 12],
    ['a sum at the lower bound', adaptive, [asking(5)], 10, 9],
    ['a sum at the upper bound', adaptive, [asking(13), asking(7)], 10, 9],
    ['a line that asks nothing', adaptive, [asking(7), asking()], 10, 9],
    ['an amount at the hurdle', hurdle, [], 50, 0],
    ['an amount below the hurdle', hurdle, [], 49.99, 9],
    ['the hurdle before the products', { ...adaptive, makeFreeIfOverPriceHurdle: true }, [asking(7)], 10, 0],
  ])('costs, with %s', (_name, chosen, cart, amount, price) => expect(shippingPrice(chosen, cart, amount)).toBe(price));

  it('offers methods by group and country, disabled ones too', () => {
    const methods = [
      method({ id: 'open', disabled: true, availableAt: ['elsewhere'] }),
      method({ id: 'gold', requiredGroups: ['silver', 'gold'] }),
      method({ id: 'silver', requiredGroups: ['silver'] }),
      method({ id: 'far', restrictToCountries: ['New Zealand'] }),
      method({ id: 'near', restrictToCountries: ['New Zealand', 'Australia'] }),
    ];
    expect(offeredMethods(methods, (id) => id === 'gold').map(({ id }) => id)).toEqual(['open', 'gold', 'near']);
  });

  it('takes the address of the location where none is needed', () => {
    const location = LOCATION.blank();
    location.address = { streetAddress: '1 Main St', city: 'Perth', state: 'WA', postcode: 6000, country: 'Australia' };
    expect(pickupAddress({ firstName: 'ann', lastName: 'lee' }, location)).toEqual({
      ...blankShippingAddress(),
      ...location.address,
      recipientName: 'ann lee',
    });
  });

  it('starts a new address with the defaults of the store, set or not', () => {
    expect(blankShippingAddress(blankAddressConfig())).toMatchObject({ city: null, postcode: null, country: 'australia' });
    expect(blankShippingAddress()).toMatchObject({ city: '', postcode: 0, country: '' });
  });

  it('begins with the default address and keeps the chosen one up to date', () => {
    const address = (id: string | null, city: string, isDefault = false) => ({ ...blankShippingAddress(), id, city, default: isDefault });
    const saved = [address('a', 'Perth'), address('b', 'Hobart')];
    const pickup = address(null, 'Cairns');
    expect(keptAddress(saved, address('a', 'Sydney'))).toBe(saved[0]);
    expect(keptAddress(saved, address('deleted', 'Sydney'))).toBeNull();
    expect(keptAddress(saved, pickup)).toBe(pickup);
    const defaults = [...saved, address('c', 'Perth', true), address('d', 'Perth', true)];
    expect([defaultAddress(saved), defaultAddress(defaults)]).toEqual([null, defaults[3]]);
    expect([keptAddress(defaults, saved[0]), keptAddress(defaults, null)]).toEqual([saved[0], null]);
  });
});
