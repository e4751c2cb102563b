import { page } from './page';

export const controls = [
  page('controls', () => import('../pages/staff-controls/staff-controls.module'), 'staff'),
  page('controls/:control', () => import('../pages/staff-controls-subcontrols/staff-controls-subcontrols.module'), 'staff'),
];
