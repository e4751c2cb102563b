import type { PageRow } from './page';

export const wizard: PageRow[][] = [];
