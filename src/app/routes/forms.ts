import { page } from './page';

export const forms = [
  page('form-manager', () => import('../pages/form-manager/form-manager.module'), 'staff'),
  page('form-manager/settings', () => import('../pages/form-manager-settings/form-manager-settings.module'), 'staff'),
  page('form-manager/:fid', () => import('../pages/form-manager-crud/form-manager-crud.module'), 'staff'),
  page('form-collection-manager', () => import('../pages/form-collection-manager/form-collection-manager.module'), 'staff'),
  page('form-collection-manager/:fcid', () => import('../pages/form-collection-manager-crud/form-collection-manager-crud.module'), 'staff'),

  page('formcollections', () => import('../pages/form-collections/form-collections.module')),
  page(['formcollections/:fcid', 'forms', 'objects'], () => import('../pages/forms/forms.module')),
  page(['objects/:fid', 'objects/:fid/filter/:filid'], () => import('../pages/form-objects-index/form-objects-index.module')),
  page(['forms/:fid', 'objects/:fid/:oid'], () => import('../pages/form/form.module')),
  page(['myforms', 'myforms/group/:fsgid', 'myforms/form/:fsfid'], () => import('../pages/forms-my/forms-my.module'), 'signed in'),
  page('myforms/form-submission-detail', () => import('../pages/form-submission-detail/form-submission-detail.module')),
  page('form-review', () => import('../pages/form-review/form-review.module'), 'staff'),
  page('form-review/form-submission-detail', () => import('../pages/form-submission-detail/form-submission-detail.module'), 'staff'),
  page('form-item-explanation', () => import('../pages/form-item-explanation/form-item-explanation.module')),
  page('reports/forms', () => import('../pages/report-forms/report-forms.module'), 'manager'),
  // Windows over a form or its editor, which show nothing without it.
  page(['form-item-manager', 'form-item-configurations', 'form-pos'], () => import('../pages/blank/blank.module'), 'staff'),
];
