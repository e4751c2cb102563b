import type { PageRow } from './page';

export const charts: PageRow[][] = [];
