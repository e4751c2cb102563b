import type { PageRow } from './page';

export const platform: PageRow[][] = [];
