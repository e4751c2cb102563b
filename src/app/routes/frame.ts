import { BlankPageModule } from '../pages/blank/blank.module';
import { page } from './page';

export const frame = [
  page('home', async () => ({ BlankPageModule })),
  page('locked', () => import('../pages/locked-out/locked-out.module')),
  page('thanks', () => import('../pages/thanks/thanks.module')),
  page(['saved', 'saved/:type'], () => import('../pages/saved-items/saved-items.module')),
  page('favourites', () => import('../pages/favourites/favourites.module'), 'signed in'),
];
