import { page } from './page';

export const controls = [
  page('setupStripe', () => import('../pages/setup-stripe/setup-stripe.module'), 'staff'),
  page('setupEmail', () => import('../pages/setup-email/setup-email.module'), 'staff'),
  page('setupTwilio', () => import('../pages/setup-twilio/setup-twilio.module'), 'staff'),
  page('setupAnalytics', () => import('../pages/setup-analytics/setup-analytics.module'), 'staff'),
  page('controls/integrations/webhooks', () => import('../pages/staff-webhooks/staff-webhooks.module'), 'staff'),
  page('controls/integrations/webhooks/:whid', () => import('../pages/staff-webhooks-crud/staff-webhooks-crud.module'), 'staff'),
  page('controls', () => import('../pages/staff-controls/staff-controls.module'), 'staff'),
  page('controls/:control', () => import('../pages/staff-controls-subcontrols/staff-controls-subcontrols.module'), 'staff'),
];
