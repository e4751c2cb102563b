import { page } from './page';

export const frame = [
  page('home', () => import('../pages/blank/blank.module')),
  page('locked', () => import('../pages/locked-out/locked-out.module')),
];
