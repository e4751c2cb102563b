import type { PageRow } from './page';

export const customers: PageRow[][] = [];
