import { page } from './page';

const history = ['', '/sequence/:scsid', '/group/:scsgid', '/notecollection/:ncid', '/note/:nid'].map(
  (end) => `mysequencecompletions${end}`,
);

export const timers = [
  page('sequencegroups', () => import('../pages/timer-groups/timer-groups.module')),
  page(['sequences', 'sequencegroups/:sgid'], () => import('../pages/timers/timers.module')),
  page('sequences/:tid', () => import('../pages/timer/timer.module')),
  page(history, () => import('../pages/timer-completions/timer-completions.module'), 'signed in'),
  page('mysequencecompletions/:scid', () => import('../pages/timer-completions-detail/timer-completions-detail.module')),
  page('timer-manager', () => import('../pages/timer-manager/timer-manager.module'), 'staff'),
  page('timer-manager/:tid', () => import('../pages/timer-manager-crud/timer-manager-crud.module'), 'staff'),
  page('timer-group-manager', () => import('../pages/timer-group-manager/timer-group-manager.module'), 'staff'),
  page('timer-group-manager/:tgid', () => import('../pages/timer-group-manager-crud/timer-group-manager-crud.module'), 'staff'),
];
