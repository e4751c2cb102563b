import { page } from './page';

export const charts = [
  page('chart', () => import('../pages/chart/chart.module'), 'signed in'),
  page('chart-creator', () => import('../pages/chart-creator/chart-creator.module'), 'staff'),
];
