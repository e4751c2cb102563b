import { page } from './page';

export const customers = [
  page('controls/users', () => import('../pages/user-staff/user-staff.module'), 'staff'),
  page('controls/users/import', () => import('../pages/user-import/user-import.module'), 'staff'),
  page('controls/users/:uid', () => import('../pages/user-staff-detail/user-staff-detail.module'), 'staff'),
  page('controls/crm', () => import('../pages/crm-index/crm-index.module'), 'staff'),
  page('profileAuditor', () => import('../pages/user-profile-auditor-staff/user-profile-auditor-staff.module'), 'staff'),
  page('reports/users', () => import('../pages/report-users/report-users.module'), 'staff'),
];
