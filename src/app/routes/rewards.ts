import type { PageRow } from './page';

export const rewards: PageRow[][] = [];
