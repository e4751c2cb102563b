import type { PageRow } from './page';

export const controls: PageRow[][] = [];
