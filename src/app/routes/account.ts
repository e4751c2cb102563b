import { page } from './page';

export const account = [
  page(['signin', 'signup'], () => import('../pages/signin/signin.module')),
  page('profile/friends', () => import('../pages/friends/friends.module'), 'signed in'),
];
