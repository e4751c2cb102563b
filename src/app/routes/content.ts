import { page } from './page';

const detail = ['content/:ccid/:cid', 'contentdetail/:cid', 'content/publication/:pid/:cid'];

export const content = [
  page('contentcontainers', () => import('../pages/content-container-index/content-container-index.module')),
  page(['content', 'content/:ccid'], () => import('../pages/content-index/content-index.module')),
  page(
    'content/publication/:pid',
    () => import('../pages/content-container-publication-topics/content-container-publication-topics.module'),
  ),
  page(detail, () => import('../pages/content-detail/content-detail.module')),

  page('contentManager', () => import('../pages/content-manager/content-manager.module'), 'staff'),
  page('contentManager/:cid', () => import('../pages/content-manager-crud/content-manager-crud.module'), 'staff'),
  page('contentContainerManager', () => import('../pages/content-container-manager/content-container-manager.module'), 'staff'),
  page(
    'contentContainerManager/:ccid',
    () => import('../pages/content-container-manager-crud/content-container-manager-crud.module'),
    'staff',
  ),
];
