import type { PageRow } from './page';

export const groups: PageRow[][] = [];
