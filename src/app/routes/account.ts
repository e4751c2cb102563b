import { page } from './page';

export const account = [
  page(['signin', 'signup'], () => import('../pages/signin/signin.module')),
  page('profile', () => import('../pages/user-profile/user-profile.module'), 'signed in'),
  page('profile/verify', () => import('../pages/user-profile-verify/user-profile-verify.module'), 'signed in'),
  page('profileSettingsManager', () => import('../pages/user-profile-settings-manager/user-profile-settings-manager.module'), 'staff'),
  page('profile/friends', () => import('../pages/friends/friends.module'), 'signed in'),
];
