import type { PageRow } from './page';

export const catalogue: PageRow[][] = [];
