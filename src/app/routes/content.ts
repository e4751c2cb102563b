import type { PageRow } from './page';

export const content: PageRow[][] = [];
