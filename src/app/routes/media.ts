import { page } from './page';

export const media = [
  page('mediaUploader', () => import('../pages/media-uploader/media-uploader.module'), 'staff'),
  page('mediaUploadDetail', () => import('../pages/media-upload-detail/media-upload-detail.module'), 'staff'),
  page('mediaSelector', () => import('../pages/media-selector/media-selector.module'), 'staff'),
  page('mediaPreview', () => import('../pages/media-preview/media-preview.module')),
  page('mymedia', () => import('../pages/media-my-manager/media-my-manager.module'), 'signed in'),
  page('my-media-selector', () => import('../pages/media-my-selector/media-my-selector.module')),
  page('media-distribution-manager', () => import('../pages/media-distribution-manager/media-distribution-manager.module'), 'staff'),
  page(
    'media-distribution-manager/:mdid',
    () => import('../pages/media-distribution-manager-crud/media-distribution-manager-crud.module'),
    'staff',
  ),
  page('media', () => import('../pages/media-distributors-index/media-distributors-index.module')),
  page('media/:mode/:id', () => import('../pages/media-distributors/media-distributors.module')),
  page('media-distributor/:id', () => import('../pages/media-distributor/media-distributor.module')),
];
