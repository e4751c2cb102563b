import { page } from './page';

export const subscriptions = [
  page(['subscribables', 'subscribablegroups/:sgid'], () => import('../pages/subscriptions/subscriptions.module')),
  page('subscribablegroups', () => import('../pages/subscribable-groups/subscribable-groups.module')),
  page('subscriptions', () => import('../pages/subscriptions-my/subscriptions-my.module'), 'signed in'),
  page('subscriptions/subscribe/:id', () => import('../pages/subscriptions-subscribe/subscriptions-subscribe.module'), 'signed in'),
  page('subscriptions/unsubscribe/:id', () => import('../pages/subscriptions-unsubscribe/subscriptions-unsubscribe.module'), 'signed in'),

  page('subscribables/manager', () => import('../pages/subscribables-manager/subscribables-manager.module'), 'staff'),
  page('subscribables/manager/:sid', () => import('../pages/subscribable-manager-crud/subscribable-manager-crud.module'), 'staff'),
  page(
    'subscribables/manager/settings',
    () => import('../pages/subscribable-manager-settings/subscribable-manager-settings.module'),
    'staff',
  ),
  page('subscribablegroups/manager', () => import('../pages/subscribable-group-manager/subscribable-group-manager.module'), 'staff'),
  page(
    'subscribablegroups/manager/:sgid',
    () => import('../pages/subscribable-group-manager-crud/subscribable-group-manager-crud.module'),
    'staff',
  ),

  page('subscriptions/manager', () => import('../pages/subscriptions-manager/subscriptions-manager.module'), 'staff'),
  page(
    'subscriptions/subscription-payment-manager',
    () => import('../pages/subscription-payment-manager/subscription-payment-manager.module'),
    'staff',
  ),
  page('staffDetailSubscription', () => import('../pages/staff-detail-subscription/staff-detail-subscription.module'), 'staff'),
  page(
    'staffDetailSubscriptionPayment',
    () => import('../pages/staff-detail-subscription-payment/staff-detail-subscription-payment.module'),
    'staff',
  ),
  page('subscriptions/report', () => import('../pages/report-subscriptions/report-subscriptions.module'), 'manager'),
];
