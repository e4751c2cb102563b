import type { LocationRecord } from '../records/location';
import { blankShippingAddress, type CartItem, type ShippingAddress } from '../records/order';
import type { ShippingMethod } from '../records/shipping-method';
import { sum } from './money';
import { personName } from './person';

/** What the products ask for a method, once a line; null when one of them asks nothing. */
export function adaptivePrice(method: ShippingMethod, cart: readonly CartItem[]): number | null {
  const prices = cart.map((line) => line.product.adaptiveShipping.find((entry) => entry.shippingMethodId === method.id)?.price);
  return prices.includes(undefined) ? null : sum(prices);
}

/** The charge for a cart whose lines cost `amount` after the order's discount. */
export function shippingPrice(method: ShippingMethod | null, cart: readonly CartItem[], amount: number): number {
  if (!method || (method.makeFreeIfOverPriceHurdle && amount >= method.freeShippingPriceHurdle)) return 0;
  const adaptive = method.overridePricingWithAdaptive ? adaptivePrice(method, cart) : null;
  const isWithin = adaptive !== null && method.adaptivePriceMin < adaptive && adaptive < method.adaptivePriceMax;
  return isWithin ? adaptive : method.price;
}

/** Where the business ships to by methods that are limited to countries. */
const HOME_COUNTRY = 'Australia';

/** The methods a customer may see; disabled ones are among them and say why. Every location offers all of them. */
export const offeredMethods = (methods: readonly ShippingMethod[], inGroup: (id: string) => boolean): ShippingMethod[] =>
  methods.filter(
    ({ requiredGroups, restrictToCountries }) =>
      (!requiredGroups?.length || requiredGroups.some(inGroup)) &&
      (!restrictToCountries?.length || restrictToCountries.includes(HOME_COUNTRY)),
  );

/** Stands in for an address when a method needs none: the customer's name at the location. */
export const pickupAddress = (
  customer: { firstName: string | null; lastName: string | null } | null,
  location: Pick<LocationRecord, 'address'> | undefined,
): ShippingAddress => ({
  ...blankShippingAddress(),
  ...location?.address,
  recipientName: customer ? personName(customer) : '',
});

/** The address that is chosen from the start. */
export const defaultAddress = (saved: readonly ShippingAddress[]): ShippingAddress | null =>
  saved.filter((address) => address.default).at(-1) ?? null;

/** The chosen address, as it is now that the saved ones have changed. */
export const keptAddress = (saved: readonly ShippingAddress[], chosen: ShippingAddress | null): ShippingAddress | null =>
  chosen?.id ? (saved.find((address) => address.id === chosen.id) ?? null) : chosen;
