import type { PageRow } from './page';

export const timers: PageRow[][] = [];
