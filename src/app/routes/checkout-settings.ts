import { page } from './page';

export const checkoutSettings = [
  page(['checkout/manager', 'checkout/manager/:cst'], () => import('../pages/checkout-settings/checkout-settings.module'), 'staff'),
  page(
    'checkout/manager/shipping-config',
    () => import('../pages/checkout-settings-address-config-manager/checkout-settings-address-config-manager.module'),
    'staff',
  ),
  page(
    'checkout/manager/discount',
    () => import('../pages/checkout-settings-manage-discount-codes/checkout-settings-manage-discount-codes.module'),
    'staff',
  ),
  page(
    'checkout/manager/discount/:dcid',
    () => import('../pages/checkout-settings-manage-discount-codes-crud/checkout-settings-manage-discount-codes-crud.module'),
    'staff',
  ),
  page(
    'checkout/manager/shipping-methods',
    () => import('../pages/checkout-settings-add-shipping-method/checkout-settings-add-shipping-method.module'),
    'staff',
  ),
  page(
    'checkout/manager/shipping-methods/:smid',
    () => import('../pages/checkout-settings-add-shipping-method-crud/checkout-settings-add-shipping-method-crud.module'),
    'staff',
  ),
  page('pos', () => import('../pages/pos/pos.module'), 'staff'),
];
