import { page } from './page';

export const orders = [
  page('checkout', () => import('../pages/checkout/checkout.module'), 'signed in'),
  page('purchases', () => import('../pages/orders-customer/orders-customer.module'), 'signed in'),
  page('staffDetailOrder', () => import('../pages/staff-detail-order/staff-detail-order.module')),
  page('users/myaddresses', () => import('../pages/user-my-shipping-addresses/user-my-shipping-addresses.module')),
  page('purchases/manager', () => import('../pages/orders-staff/orders-staff.module'), 'staff'),
  page('purchases/report', () => import('../pages/report-purchases/report-purchases.module'), 'manager'),
];
