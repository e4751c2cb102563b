import { page } from './page';

export const media = [
  page('my-media-selector', () => import('../pages/media-my-selector/media-my-selector.module')),
  page('mediaSelector', () => import('../pages/media-selector/media-selector.module'), 'staff'),
  page('mediaPreview', () => import('../pages/media-preview/media-preview.module')),
];
