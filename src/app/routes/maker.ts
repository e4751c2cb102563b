import { page } from './page';

export const maker = [
  page('wizard', () => import('../pages/wizard/wizard.module'), 'staff'),
  page('zuvo', () => import('../pages/pellion/pellion.module')),
  page('controls/staff-app-status', () => import('../pages/staff-app-status/staff-app-status.module'), 'staff'),
  page('controls/integrations/embedding', () => import('../pages/staff-embedding/staff-embedding.module'), 'staff'),

  page('controls/import-assets', () => import('../pages/staff-controls-import-assets/staff-controls-import-assets.module'), 'staff'),
  page(
    'controls/import-assets/:id',
    () => import('../pages/staff-controls-import-asset-crud/staff-controls-import-asset-crud.module'),
    'staff',
  ),
  page('controls/import-packages', () => import('../pages/staff-controls-import-packages/staff-controls-import-packages.module'), 'staff'),
  page(
    'controls/import-packages/:id',
    () => import('../pages/staff-controls-import-package-crud/staff-controls-import-package-crud.module'),
    'staff',
  ),

  page(['lessons/manager', 'lessons/manager/:tags'], () => import('../pages/pellion-lessons/pellion-lessons.module'), 'staff'),
  page('video', () => import('../pages/pellion-lesson-video/pellion-lesson-video.module'), 'staff'),
  page('releases', () => import('../pages/pellion-releases/pellion-releases.module'), 'staff'),
  page('releases/detail', () => import('../pages/pellion-release-detail/pellion-release-detail.module'), 'staff'),
  page('staffSupport', () => import('../pages/pellion-support/pellion-support.module'), 'staff'),
];
