import { page } from './page';

export const frame = [
  page('home', () => import('../pages/blank/blank.module')),
  page('locked', () => import('../pages/locked-out/locked-out.module')),
  page('thanks', () => import('../pages/thanks/thanks.module')),
  page(['saved', 'saved/:type'], () => import('../pages/saved-items/saved-items.module')),
  page('favourites', () => import('../pages/favourites/favourites.module'), 'signed in'),
];
