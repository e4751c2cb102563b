import { page } from './page';

export const platform = [page('zuvo', () => import('../pages/pellion/pellion.module'))];
