import { PagePageModule } from '../pages/page/page.module';
import { page } from './page';

export const brand = [
  // Most first screens: a part of the start, and so on the device without a connection too.
  page(['pages/:pid', 'pages/:pid/:cs'], async () => ({ PagePageModule })),
  page('pages-manager', () => import('../pages/pages-manager/pages-manager.module'), 'staff'),
  page('pages/manager', () => import('../pages/pellion-pages/pellion-pages.module'), 'staff'),
  page(
    ['pages/manager/staff', 'pages/manager/screenshots'],
    () => import('../pages/pellion-pages-staff/pellion-pages-staff.module'),
    'staff',
  ),
  page('features/manager', () => import('../pages/pellion-features/pellion-features.module'), 'staff'),
  page('theme/manager', () => import('../pages/pellion-my-theme/pellion-my-theme.module'), 'staff'),
  page('controls/applink-manager', () => import('../pages/applink-manager/applink-manager.module'), 'staff'),
  page('applink', () => import('../pages/applink/applink.module')),
];
