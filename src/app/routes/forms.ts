import type { PageRow } from './page';

export const forms: PageRow[][] = [];
