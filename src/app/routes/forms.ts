import { page } from './page';

export const forms = [
  page('form-manager', () => import('../pages/form-manager/form-manager.module'), 'staff'),
  page('form-manager/settings', () => import('../pages/form-manager-settings/form-manager-settings.module'), 'staff'),
  page('form-manager/:fid', () => import('../pages/form-manager-crud/form-manager-crud.module'), 'staff'),
  page('form-collection-manager', () => import('../pages/form-collection-manager/form-collection-manager.module'), 'staff'),
  page('form-collection-manager/:fcid', () => import('../pages/form-collection-manager-crud/form-collection-manager-crud.module'), 'staff'),

  page('forms/:fid', () => import('../pages/form/form.module')),
  page('form-item-explanation', () => import('../pages/form-item-explanation/form-item-explanation.module')),
  // Parts of the editor, which show nothing without it.
  page(['form-item-manager', 'form-item-configurations'], () => import('../pages/blank/blank.module'), 'staff'),
];
