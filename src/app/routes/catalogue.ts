import { page } from './page';

export const catalogue = [
  page('collections', () => import('../pages/menus-index/menus-index.module')),
  page(['collections/:id', 'products'], () => import('../pages/menu/menu.module')),
  page(['collections/:id/:pid', 'products/:pid'], () => import('../pages/menu-item-details/menu-item-details.module')),
];
