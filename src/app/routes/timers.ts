import { page } from './page';

export const timers = [
  page('timer-manager', () => import('../pages/timer-manager/timer-manager.module'), 'staff'),
  page('timer-manager/:tid', () => import('../pages/timer-manager-crud/timer-manager-crud.module'), 'staff'),
  page('timer-group-manager', () => import('../pages/timer-group-manager/timer-group-manager.module'), 'staff'),
  page('timer-group-manager/:tgid', () => import('../pages/timer-group-manager-crud/timer-group-manager-crud.module'), 'staff'),
];
