import type { PageRow } from './page';

export const brand: PageRow[][] = [];
