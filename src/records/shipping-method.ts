import type { RecordKind } from './kind';
import type { Stored } from './stored';

/** One way of getting an order to the customer, offered by every location. */
export interface ShippingMethod extends Stored {
  index: number;
  name: string;
  description: string;
  gst: 'inclusive' | 'notApplicable';
  /** The charge when neither the free rule nor the adaptive rule applies. */
  price: number;
  /** Charge what the products ask for this method, if that lies between the two bounds. */
  overridePricingWithAdaptive: boolean;
  adaptivePriceMin: number;
  adaptivePriceMax: number;
  makeFreeIfOverPriceHurdle: boolean;
  freeShippingPriceHurdle: number;
  restrictToCountries: string[];
  requiredGroups: string[];
  availableAt: string[];
  requiresAddress: boolean;
  disabled: boolean;
  disabledMessage: string | null;
}

export const SHIPPING_METHOD: RecordKind<ShippingMethod> = {
  path: 'shipping/shipping/shippingMethods',
  noun: 'shipping method',
  title: 'name',
  list: 'checkout/manager/shipping-methods',
  editor: 'checkout/manager/shipping-methods',
  help: 'shipping',
  asset: 'shipping_method',
  blank: () => ({
    id: null,
    index: 100,
    name: '',
    description: '',
    gst: 'notApplicable',
    price: 0,
    overridePricingWithAdaptive: false,
    adaptivePriceMin: 0,
    adaptivePriceMax: 100,
    makeFreeIfOverPriceHurdle: false,
    freeShippingPriceHurdle: 0,
    restrictToCountries: [],
    requiredGroups: [],
    availableAt: [],
    requiresAddress: true,
    disabled: false,
    disabledMessage: null,
  }),
};
