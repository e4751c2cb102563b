import { page } from './page';

export const catalogue = [
  page('collections', () => import('../pages/menus-index/menus-index.module')),
  page(['collections/:id', 'products'], () => import('../pages/menu/menu.module')),
  page(['collections/:id/:pid', 'products/:pid'], () => import('../pages/menu-item-details/menu-item-details.module')),

  page('products/manager', () => import('../pages/menu-item-manager/menu-item-manager.module'), 'staff'),
  page('products/manager/:pid', () => import('../pages/menu-item-crud/menu-item-crud.module'), 'staff'),
  page('products/manager/inventory/:id', () => import('../pages/menu-item-inventory/menu-item-inventory.module'), 'staff'),
  page('collection/manager', () => import('../pages/menus-staff/menus-staff.module'), 'staff'),
  page('collection/manager/:cid', () => import('../pages/menus-staff-crud/menus-staff-crud.module'), 'staff'),
  page('options/manager', () => import('../pages/menu-item-options-manager/menu-item-options-manager.module'), 'staff'),
  page('options/manager/:oid', () => import('../pages/menu-item-option-crud/menu-item-option-crud.module'), 'staff'),
  page('filteringtags/manager', () => import('../pages/menu-item-filtering-tags-manager/menu-item-filtering-tags-manager.module'), 'staff'),
];
