import type { PageRow } from './page';

export const booking: PageRow[][] = [];
