import type { CheckoutSettings } from '../records/checkout-settings';
import type { ShippingAddress } from '../records/order';
import type { ShippingMethod } from '../records/shipping-method';

export interface ShippingChoice {
  method: ShippingMethod | null;
  address: ShippingAddress | null;
}

export const needsShipping = (settings: CheckoutSettings, { method, address }: ShippingChoice): boolean =>
  settings.requireShippingSelection && !(method && address);

/** Whether a customer may order, paid or unpaid. Nobody is admitted by an empty list; "all" is a group of everybody. */
export const mayOrder = (
  settings: CheckoutSettings,
  way: 'paid' | 'unpaid',
  shipping: ShippingChoice,
  inGroup: (id: string) => boolean,
): boolean =>
  !needsShipping(settings, shipping) &&
  (way === 'paid' ? settings.allowedPaidOrderingGroups : settings.allowedUnpaidOrderingGroups).some(inGroup);
