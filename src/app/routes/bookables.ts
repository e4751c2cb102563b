import type { PageRow } from './page';

export const bookables: PageRow[][] = [];
