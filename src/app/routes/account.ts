import type { PageRow } from './page';

export const account: PageRow[][] = [];
