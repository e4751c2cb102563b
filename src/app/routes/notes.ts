import type { PageRow } from './page';

export const notes: PageRow[][] = [];
