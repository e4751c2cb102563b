import type { PageRow } from './page';

export const frame: PageRow[][] = [];
