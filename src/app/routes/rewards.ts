import { page } from './page';

export const rewards = [
  page(['rewards', 'reward-groups/:gid'], () => import('../pages/rewards-index/rewards-index.module')),
  page('reward-groups', () => import('../pages/reward-groups/reward-groups.module')),
  page(['rewards/:reward', 'rewards/:reward/detail'], () => import('../pages/reward/reward.module')),
  page(['rewards/:rpid/levels', 'rewards/:rpid/slides'], () => import('../pages/reward-levels/reward-levels.module')),
  page(['rewards/:rpid/badges', 'reward-badges'], () => import('../pages/reward-badges/reward-badges.module')),
  page('rewards/:reward/leaderboard', () => import('../pages/reward-leaderboard/reward-leaderboard.module')),
  page('rewards/:reward/scan', () => import('../pages/reward-scan-qr/reward-scan-qr.module'), 'signed in'),

  page('rewardprogram/manager', () => import('../pages/reward-settings/reward-settings.module'), 'staff'),
  page('rewardprogram/manager/:rpid', () => import('../pages/reward-settings-manager-crud/reward-settings-manager-crud.module'), 'staff'),
  page('reward-group-manager', () => import('../pages/reward-group-manager/reward-group-manager.module'), 'staff'),
  page('reward-group-manager/:rpgid', () => import('../pages/reward-group-manager-crud/reward-group-manager-crud.module'), 'staff'),
  page(
    'controls/users/:uid/reward-logs/:rpid',
    () => import('../pages/user-staff-detail-reward-logs/user-staff-detail-reward-logs.module'),
    'staff',
  ),
];
