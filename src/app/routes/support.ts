import type { PageRow } from './page';

export const support: PageRow[][] = [];
