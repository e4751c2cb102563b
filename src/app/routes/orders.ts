import type { PageRow } from './page';

export const orders: PageRow[][] = [];
