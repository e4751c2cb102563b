import { page } from './page';

export const support = [
  page('support', () => import('../pages/support/support.module'), 'signed in'),
  page('supportStaffIndex', () => import('../pages/support-staff-index/support-staff-index.module'), 'staff'),
  page('supportStaffResponder', () => import('../pages/support-staff-responder/support-staff-responder.module'), 'staff'),

  page('feedback', () => import('../pages/feedback/feedback.module'), 'signed in'),
  page('feedback/add', () => import('../pages/feedback-crud/feedback-crud.module'), 'signed in'),
  page('feedback/manager', () => import('../pages/feedback-staff/feedback-staff.module'), 'staff'),
  page('staffDetailFeedback/:fid', () => import('../pages/staff-detail-feedback/staff-detail-feedback.module'), 'staff'),
];
